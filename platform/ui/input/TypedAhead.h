#pragma once

class QKeyEvent;
class UIViewController;

// Who opens a page to write on it begins before it has come: the field that it gives the focus gets these
// letters, too.
namespace TypedAhead {
void pageComes(const UIViewController& page); // slowly
void pageHasCome(const UIViewController& page);
bool keep(const QKeyEvent& event); // false when nothing comes, or the key isn't one that writes
}
