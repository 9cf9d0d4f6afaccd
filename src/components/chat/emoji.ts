const emoji = [
  ...'😀😃😄😁😆😅🤣😂🙂🙃😉😊😇🥰😍🤩😘😗😋😛😜🤪😝🤗🤭',
  ...'🤫🤔🤐🤨😐😑😶😏😒🙄😬😌😔😪😴😷🤒🤕🤢🤧🥵🥶😵🤯',
  ...'🤠🥳😎🤓🧐😕😟🙁😮😯😲😳🥺😦😧😨😰😥😢😭😱😖😣😞',
  ...'😓😩😫🥱😤😡😠🤬😈💀💩🤡👻👽🤖😺😸😹😻😼🙀😿😾🙈',
  ...'🙉🙊💋💌💘💝💖💗💓💞💕💔🧡💛💚💙💜💯💢💥💫💦💤🔥',
  ...'👋🤚🖐✋👌🤏🤞🤟🤘🤙👈👉👆👇👍👎✊👊🤛🤜👏🙌👐🤝🙏💪🎉🎁',
]

/** The emoji in the pages of their pager: the first holds one more, the last what remains. */
export const emojiPages: readonly (readonly string[])[] = [0, 25, 49, 73, 97, 121].map((from, page, starts) =>
  emoji.slice(from, starts[page + 1]),
)
