#pragma once

#include "platform/ui/UILabel.h"
#include "platform/ui/UITextView.h"

// A text view that says what it is for while it is empty: where its text would begin, and in its font.
class PlaceholderTextView : public UITextView {
    Q_OBJECT
    Q_PROPERTY(QString placeholder READ placeholder WRITE setPlaceholder)
    Q_PROPERTY(QColor placeholderColor READ placeholderColor WRITE setPlaceholderColor)
    FIELD(UIFont, placeholderFont) // in place of the text's
public:
    PlaceholderTextView() : PlaceholderTextView(QRectF()) {}
    explicit PlaceholderTextView(const QRectF& frame);

    QString placeholder() const { return label->text(); }
    void setPlaceholder(const QString& placeholder);
    const QColor& placeholderColor() const { return label->textColor(); }
    void setPlaceholderColor(const QColor& color) { label->setTextColor(color); }
    UILabel* placeholderLabel() const { return label.get(); }

    void layoutSubviews() override;

private:
    const Ref<UILabel> label = make<UILabel>();
};
