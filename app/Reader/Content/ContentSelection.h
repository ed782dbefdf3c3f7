#pragma once

#include <QString>

// The text that is selected on the pages, with its menu and pop-ups. None can be selected yet, so there is
// nothing to take away.
class ContentSelection {
public:
    void clearSelection() {}
    void dismissNotePopover() {}
};
