/*
 * Disables the button of the colour in use, enables the others, and reports a tap by the button's
 * place in the list.
 */
#include "app/Reader/Notes/ZQNoteColorView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQNoteColorView)

void ZQNoteColorView::setSelectedColorIndex(int index) {
    // An index outside the list, such as -1, leaves the buttons all enabled.
    for (qsizetype i = 0; i < buttons.size(); ++i)
        buttons[i]->setEnabled(i != index);
}

void ZQNoteColorView::colorButtonClicked(UIButton* button) {
    const int index = int(buttons.indexOf(Ref<UIButton>(button)));
    setSelectedColorIndex(index);
    emit didClickColorButtonAtIndex(index);
}

#include "moc_ZQNoteColorView.cpp"
