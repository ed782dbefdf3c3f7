#pragma once

#include "app/ZQ50UI/Input/PlaceholderTextView.h"

// The input of comments: grows with its text from one line to four, and then scrolls.
class ZQTextView : public PlaceholderTextView {
    Q_OBJECT
    FIELD(Ref<NSLayoutConstraint>, textHeight) // sets the view's height
    Q_PROPERTY(int maximumNumberOfLines MEMBER maximumNumberOfLines)
public:
    ZQTextView() : ZQTextView(QRectF()) {}
    explicit ZQTextView(const QRectF& frame);

    int maximumNumberOfLines = 4;
    std::function<void(double height)> getTextHeightBlock;

    void changeHeight();

    QSizeF intrinsicContentSize() const override;
};
