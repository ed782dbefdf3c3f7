/*
 * Wraps a text field as a search bar. Text, placeholder and focus calls go straight to the field,
 * which holds the only copy of them, while typing and the return key come back through the
 * delegate.
 */
#pragma once

#include "platform/ui/UITextField.h"

class UISearchBar;

// Both methods do nothing by default, so a delegate overrides just the one it needs.
class UISearchBarDelegate {
public:
    virtual ~UISearchBarDelegate() = default;
    virtual void searchBarTextDidChange(UISearchBar*, const QString& /*text*/) {} // typed or cleared, not set
    virtual void searchBarSearchButtonClicked(UISearchBar*) {}                    // the return key
};

// A field for what to look for, with a magnifier and a button that clears it, on a bar.
class UISearchBar : public UIView, public UITextFieldDelegate {
    Q_OBJECT
    Q_PROPERTY(QString text READ text WRITE setText)
    Q_PROPERTY(QString placeholder READ placeholder WRITE setPlaceholder)
    Q_PROPERTY(QColor barTintColor READ backgroundColor WRITE setBarTintColor)
public:
    UISearchBar() : UISearchBar(QRectF()) {}
    explicit UISearchBar(const QRectF& frame);

    // Held weakly: the bar does not keep its delegate alive and has to check it before each call.
    Weak<UISearchBarDelegate> delegate;
    UITextField* textField() const { return field.get(); }
    QString text() const { return field->text(); }
    void setText(const QString& text) { field->setText(text); }
    QString placeholder() const { return field->placeholder(); }
    void setPlaceholder(const QString& placeholder) { field->setPlaceholder(placeholder); }
    void setBarTintColor(const QColor& color) { setBackgroundColor(color); }

    bool becomeFirstResponder() override { return field->becomeFirstResponder(); }
    bool resignFirstResponder() override { return field->resignFirstResponder(); }
    void layoutSubviews() override;
    // No natural width, so that has to come from outside. The height leaves 8 points above and
    // below the field of 28.
    QSizeF intrinsicContentSize() const override { return {noIntrinsicMetric, 44}; }

private:
    bool textFieldShouldReturn(UITextField*) override;

    // Made before the constructor's body runs and never replaced, so textField() gives the same
    // field for the bar's whole life.
    const Ref<UITextField> field = make<UITextField>();
};
