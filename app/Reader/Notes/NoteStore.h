#pragma once

#include "app/Reader/Selection/Passage.h"
#include "app/Services/OpenBooks/Marks/ZQBookMark.h"

class ZQReadBook;

// Writes notes and underlines. A passage has one at most; without a note's text it is an underline.
namespace NoteStore {
inline constexpr qsizetype longestText = 1000;

Ref<ZQBookMark> find(const Passage& passage, const ZQReadBook& book); // of just this passage
// In the colour that was chosen last. Without a text, a note that was there keeps its own. Null when it
// fails.
Ref<ZQBookMark> add(const Passage& passage, const ZQReadBook& book, const QString& noteText = {});
bool edit(ZQBookMark& note, const QString& noteText);
}
