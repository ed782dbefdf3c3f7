#pragma once

#include "platform/ui/UITextView.h"

// Grows with its text from two lines to five, and scrolls beyond.
class ZQReaderCommentTextView : public UITextView {
    Q_OBJECT
public:
    ZQReaderCommentTextView();

    void layoutSubviews() override;

private:
    void refreshData();

    const Ref<NSLayoutConstraint> heightConstraint;
};
