#pragma once

#include "platform/ui/UITextView.h"
#include "platform/ui/UIViewController.h"

// The text of a note or a footnote inside its pop-up.
class ZQNotePopViewController : public UIViewController {
    Q_OBJECT
public:
    ZQNotePopViewController(const QString& text, const QColor& textColor);

    const Ref<UITextView> textView = make<UITextView>();

    Q_SIGNAL void didBeClicked();
};
