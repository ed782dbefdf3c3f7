#pragma once

#include "platform/ui/UIButton.h"

// The colours of notes, and a button that deletes. The colour in use is marked, and can't be chosen.
class ZQNoteColorView : public UIView {
    Q_OBJECT
    FIELD(QList<Ref<UIButton>>, buttons) // in the order of ZQBookMark::noteColors
public:
    void setSelectedColorIndex(int index);

    Q_SIGNAL void didClickColorButtonAtIndex(int index);
    Q_SIGNAL void didClickDeleteButton();

private:
    Q_SLOT void colorButtonClicked(UIButton* button);
    Q_SLOT void deleteButtonClicked() { emit didClickDeleteButton(); }
};
