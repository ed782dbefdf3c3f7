/*
 * Shows a text that can be neither edited nor selected. The text view is the controller's whole
 * view, so a tap anywhere on it is reported through didBeClicked.
 */
#include "app/Reader/Notes/ZQNotePopViewController.h"

#include "platform/ui/UITapGestureRecognizer.h"

ZQNotePopViewController::ZQNotePopViewController(const QString& text, const QColor& textColor) {
    textView->setBackgroundColor(Qt::transparent);
    textView->setFont(UIFont::systemFontOfSize(14));
    textView->setTextColor(textColor);
    textView->setEditable(false);
    textView->selectable = false;
    textView->setText(text);
    textView->addGestureRecognizer(
        make<UITapGestureRecognizer>(this, [this](auto&) { emit didBeClicked(); }));
    setView(textView);
}

#include "moc_ZQNotePopViewController.cpp"
