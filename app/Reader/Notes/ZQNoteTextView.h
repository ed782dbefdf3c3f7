#pragma once

#include "app/ZQ50UI/Input/PlaceholderTextView.h"

// The framed box in which a note, or the description of an error, is typed.
class ZQNoteTextView : public PlaceholderTextView {
    Q_OBJECT
public:
    ZQNoteTextView();
};
