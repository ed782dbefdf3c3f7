#pragma once

#include <string_view>

/// Which open elements a tag of HTML ends, where end tags are wrong or left out.
namespace engine {

/// Whether any of these rules, or that of an element without an end or with a script, is about this name. It
/// isn't for most tags of a page full of formulas.
bool hasNestingRules(std::string_view name);

/// Whether an end tag can mean the open element: by its name, and among headings by any heading's.
bool isEndTagOf(std::string_view open, std::string_view endTag);

/// Whether an open element keeps the end tags of blocks in it from what lies around it: a list its items', a
/// cell nearly all.
bool shieldsFromEndTag(std::string_view open, std::string_view endTag);

/// Whether the open element ends where an element of this name begins, as a paragraph does at the next one.
bool isEndedByNext(std::string_view open, std::string_view next);

/// Whether an open element keeps such a beginning in it from what lies around it.
bool shieldsFromNext(std::string_view open, std::string_view next);

bool isBlockElement(std::string_view name);

/// Bold text, links and the like.
bool isFormat(std::string_view name);

/// A row, a cell and what else stands nowhere but in a table.
bool isTablePart(std::string_view name);

/// A table, its groups and rows: nothing in them shows but their parts.
bool holdsOnlyTableParts(std::string_view name);

/// Whether the part of a table may stand right in the open element.
bool canHoldTablePart(std::string_view open, std::string_view part);

bool isHeading(std::string_view name);

}
