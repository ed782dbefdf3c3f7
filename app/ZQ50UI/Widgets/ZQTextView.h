#pragma once

#include "platform/ui/UITextView.h"

// The input of comments: grows with its text from one line to four, and then scrolls.
class ZQTextView : public UITextView {
    Q_OBJECT
    FIELD(Ref<NSLayoutConstraint>, textHeight) // sets the view's height
    Q_PROPERTY(QString placeholder READ placeholder WRITE setPlaceholder)
    Q_PROPERTY(int maximumNumberOfLines MEMBER maximumNumberOfLines)
public:
    ZQTextView() : ZQTextView(QRectF()) {}
    explicit ZQTextView(const QRectF& frame);

    const QString& placeholder() const { return placeholder_; }
    void setPlaceholder(const QString& placeholder);
    int maximumNumberOfLines = 4;
    std::function<void(double height)> getTextHeightBlock;

    void changeHeight();

    void drawRect(QPainter& painter, const QRectF& rect) override;
    QSizeF intrinsicContentSize() const override;

private:
    QString placeholder_;
};
