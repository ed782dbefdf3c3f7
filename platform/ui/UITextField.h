/*
 * Declares a control for one line of text and the delegate it consults. The field owns a
 * TextEditor and a private Typing object, and keeps its look in plain members behind getters and
 * setters. Its parts are placed by virtual rect methods, which a subclass may override to move
 * them. Whether it is editing is not stored but read from the first responder state, so gaining
 * and losing focus are what begin and end editing.
 */
#pragma once

#include "platform/core/Weak.h"
#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIFont.h"
#include "platform/ui/text/TextInputTraits.h"

#include <memory>

// Names are enough here: the editor sits behind a unique_ptr, and TextLayout is just the return
// type of a declared method.
class TextEditor;
class TextLayout;
// The delegate below takes pointers to the field before the class is defined.
class UITextField;

// Posted through NotificationCenter, with the field as their object.
inline const QString UITextFieldTextDidBeginEditingNotification =
    "UITextFieldTextDidBeginEditingNotification";
// As inline constants these are one object each for the whole program, however many files include
// the header.
inline const QString UITextFieldTextDidEndEditingNotification = "UITextFieldTextDidEndEditingNotification";
inline const QString UITextFieldTextDidChangeNotification = "UITextFieldTextDidChangeNotification";

// Asked and told by a text field. The answers here are the platform's own.
class UITextFieldDelegate {
public:
    // Lets a delegate be deleted through a pointer to this interface.
    virtual ~UITextFieldDelegate() = default;
    // Each question in this interface answers true and each report does nothing unless overridden,
    // so an implementer writes just the methods it cares about.
    virtual bool textFieldShouldBeginEditing(UITextField*) { return true; }
    virtual void textFieldDidBeginEditing(UITextField*) {}
    virtual bool textFieldShouldEndEditing(UITextField*) { return true; }
    virtual void textFieldDidEndEditing(UITextField*) {}
    virtual bool textFieldShouldChangeCharacters(UITextField*, NSRange, const QString& /*replacement*/) {
        return true;
    }
    virtual bool textFieldShouldClear(UITextField*) { return true; }
    virtual bool textFieldShouldReturn(UITextField*) { return true; }
};

// One line of text to be typed.
class UITextField : public UIControl {
    Q_OBJECT
    Q_PROPERTY(QString text READ text WRITE setText NOTIFY textChanged)
    Q_PROPERTY(QString placeholder READ placeholder WRITE setPlaceholder)
    Q_PROPERTY(QColor placeholderColor READ placeholderColor WRITE setPlaceholderColor)
    Q_PROPERTY(UIFont font READ font WRITE setFont)
    Q_PROPERTY(QColor textColor READ textColor WRITE setTextColor)
    Q_PROPERTY(NSTextAlignment textAlignment READ textAlignment WRITE setTextAlignment)
    Q_PROPERTY(BorderStyle borderStyle READ borderStyle WRITE setBorderStyle)
    Q_PROPERTY(bool secureTextEntry READ isSecureTextEntry WRITE setSecureTextEntry)
    Q_PROPERTY(ViewMode clearButtonMode READ clearButtonMode WRITE setClearButtonMode)
    Q_PROPERTY(ViewMode leftViewMode READ leftViewMode WRITE setLeftViewMode)
    Q_PROPERTY(ViewMode rightViewMode READ rightViewMode WRITE setRightViewMode)
    Q_PROPERTY(bool clearsOnBeginEditing MEMBER clearsOnBeginEditing)
    Q_PROPERTY(TextInputTraits::KeyboardType keyboardType MEMBER keyboardType)
    Q_PROPERTY(TextInputTraits::ReturnKeyType returnKeyType MEMBER returnKeyType)
    Q_PROPERTY(TextInputTraits::AutocapitalizationType autocapitalizationType MEMBER autocapitalizationType)
    Q_PROPERTY(bool enablesReturnKeyAutomatically MEMBER enablesReturnKeyAutomatically)
public:
    enum BorderStyle { NoBorder, Line, Bezel, RoundedRect };
    Q_ENUM(BorderStyle)
    enum ViewMode { Never, WhileEditing, UnlessEditing, Always };
    Q_ENUM(ViewMode)

    UITextField() : UITextField(QRectF()) {}
    // Like the destructor, this has to be defined where Typing and TextEditor are complete types.
    explicit UITextField(const QRectF& frame);
    // A unique_ptr cannot delete an incomplete type, so the body may not move into this header
    // while Typing and TextEditor are merely declared.
    ~UITextField() override;

    // The field holds its delegate weakly, so somebody else must keep it alive, and the result has
    // to be tested before use.
    Weak<UITextFieldDelegate> delegate() const { return delegate_; }
    void setDelegate(const Weak<UITextFieldDelegate>& delegate) { delegate_ = delegate; }

    // With what an input method is composing. Never null.
    QString text() const;
    virtual void setText(const QString& text); // asks and tells nobody, except textChanged
    // Its attributes hold until the text changes.
    NSAttributedString attributedText() const;
    void setAttributedText(const NSAttributedString& text);
    // Carries no value: a listener reads text() when it arrives. It is also the notify signal of
    // the text property, which bindings depend on.
    Q_SIGNAL void textChanged(); // every change, typed or set
    // A reference into the field, so it shows later changes and must not outlive the field. Copy
    // it to keep the present value.
    const QString& placeholder() const { return placeholder_; }
    void setPlaceholder(const QString& placeholder);
    const QColor& placeholderColor() const { return placeholderColor_; }
    void setPlaceholderColor(const QColor& color);
    const UIFont& font() const { return font_; }
    void setFont(const UIFont& font);
    const QColor& textColor() const { return textColor_; }
    void setTextColor(const QColor& color);
    NSTextAlignment textAlignment() const { return alignment; }
    // The parameter has the same name as the member, so a definition that keeps that name must
    // write this->alignment to reach the field. The same goes for secure in setSecureTextEntry.
    void setTextAlignment(NSTextAlignment alignment);
    BorderStyle borderStyle() const { return border; }
    void setBorderStyle(BorderStyle style);
    bool isSecureTextEntry() const { return secure; }
    void setSecureTextEntry(bool secure);

    ViewMode clearButtonMode() const { return clearMode; }
    void setClearButtonMode(ViewMode mode);
    const Ref<UIView>& leftView() const { return leftView_; }
    void setLeftView(const Ref<UIView>& view);
    ViewMode leftViewMode() const { return leftMode; }
    void setLeftViewMode(ViewMode mode);
    const Ref<UIView>& rightView() const { return rightView_; }
    void setRightView(const Ref<UIView>& view);
    ViewMode rightViewMode() const { return rightMode; }
    void setRightViewMode(ViewMode mode);

    // This and the four members below are plain data, so assigning to them runs no code of the
    // field: nothing is redrawn or signalled at that moment.
    bool clearsOnBeginEditing = false;
    TextInputTraits::KeyboardType keyboardType = TextInputTraits::DefaultKeyboard;
    TextInputTraits::ReturnKeyType returnKeyType = TextInputTraits::DefaultReturn;
    TextInputTraits::AutocapitalizationType autocapitalizationType = TextInputTraits::Sentences;
    bool enablesReturnKeyAutomatically = false; // return does nothing while the field is empty

    // There is no flag of its own to keep in step; focus is the single source of this answer.
    bool isEditing() const { return isFirstResponder(); }
    void setSelectedTextRange(NSRange range);
    NSRange markedTextRange() const;      // being composed by an input method; false when nothing is
    void insertText(const QString& text); // as if typed
    void deleteBackward();

    // For subclasses: where the parts go.
    virtual QRectF textRectForBounds(const QRectF& bounds) const;
    // By default this and the placeholder's rect follow textRectForBounds, so a subclass that
    // overrides that one method moves all three together. Override these two as well to set them
    // apart.
    virtual QRectF editingRectForBounds(const QRectF& bounds) const { return textRectForBounds(bounds); }
    virtual QRectF placeholderRectForBounds(const QRectF& bounds) const { return textRectForBounds(bounds); }
    virtual QRectF clearButtonRectForBounds(const QRectF& bounds) const;
    virtual QRectF leftViewRectForBounds(const QRectF& bounds) const;
    virtual QRectF rightViewRectForBounds(const QRectF& bounds) const;

    // A disabled field refuses focus, and with it editing.
    bool canBecomeFirstResponder() const override { return isEnabled(); }
    bool becomeFirstResponder() override;
    bool resignFirstResponder() override;
    bool keyPressed(QKeyEvent& event) override;
    bool inputMethodTyped(QInputMethodEvent& event) override;
    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;

    void drawRect(QPainter& painter, const QRectF& rect) override;
    void layoutSubviews() override;
    QSizeF intrinsicContentSize() const override;
    QSizeF sizeThatFits(const QSizeF& size) const override;

protected:
    // Touches come in through the tracking calls of UIControl, whereas UITextView overrides
    // touchesEnded and adds a long press recognizer.
    bool beginTracking(UITouch* touch, const UIEvent& event) override;
    bool continueTracking(UITouch* touch, const UIEvent& event) override;
    void endTracking(UITouch* touch, const UIEvent& event) override;

private:
    class Typing;
    friend class Typing;

    QString shownText() const; // dots for a secret
    // Returned by value, and no layout is kept among the members. UITextView, by contrast, caches
    // its layout and hands out a reference.
    TextLayout layout() const;
    QRectF caretRect() const; // in the view's coordinates
    QPointF textOrigin() const;
    void keepCaretVisible();
    qsizetype positionAt(const QPointF& point) const;
    void returnPressed();
    void clear();
    bool shows(ViewMode mode) const;
    void edited();
    void refresh();

    Weak<UITextFieldDelegate> delegate_;
    // Members are built in the order declared and destroyed in reverse, so typing exists before
    // editor and outlives it. Keep the two in this order.
    std::unique_ptr<Typing> typing;
    std::unique_ptr<TextEditor> editor;
    NSAttributedString styled;
    QString placeholder_;
    QColor placeholderColor_, textColor_;
    UIFont font_;
    NSTextAlignment alignment = NSTextAlignment::Natural;
    BorderStyle border = NoBorder;
    bool secure = false;
    // All three start at Never, so these parts have to be asked for through the mode setters.
    ViewMode clearMode = Never, leftMode = Never, rightMode = Never;
    Ref<UIView> leftView_, rightView_;
    Ref<UIButton> clearButton;
    Ref<UIView> caret;
    double scrolled = 0;
    qsizetype dragStart = 0;
};
