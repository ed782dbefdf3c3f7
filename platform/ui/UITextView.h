/*
 * Declares a scrolling view for text of many lines and the delegate that steers it. The view
 * combines a TextEditor, which holds the text and the selection, with a cached TextLayout, which
 * says where lines and characters lie. The delegate extends the scroll view's, so one object hears
 * about both scrolling and editing. Font, colour, alignment and insets are changed through setters
 * because each has to discard the cached layout.
 */
#pragma once

#include "platform/core/Weak.h"
#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/text/TextInputTraits.h"
#include "platform/ui/text/TextLayout.h"

#include <memory>
#include <optional>

// A declaration will do for the editor, held by pointer. TextLayout needs its full header, as
// std::optional stores it in place.
class TextEditor;
class UITextView;

// Posted through NotificationCenter, with the view as their object.
inline const QString UITextViewTextDidBeginEditingNotification = "UITextViewTextDidBeginEditingNotification";
inline const QString UITextViewTextDidEndEditingNotification = "UITextViewTextDidEndEditingNotification";
inline const QString UITextViewTextDidChangeNotification = "UITextViewTextDidChangeNotification";

// Asked and told by a text view. The answers here are the platform's own.
class UITextViewDelegate : public UIScrollViewDelegate {
public:
    // Asked only when the view is editable; a read-only view takes focus without it.
    virtual bool textViewShouldBeginEditing(UITextView*) { return true; }
    virtual void textViewDidBeginEditing(UITextView*) {}
    virtual bool textViewShouldEndEditing(UITextView*) { return true; }
    virtual void textViewDidEndEditing(UITextView*) {}
    // Returning false stops the replacement. A line break made with Shift+Return arrives as
    // U+2028, so it can be told from the return key's "\n".
    virtual bool textViewShouldChangeText(UITextView*, NSRange, const QString& /*replacement*/) {
        return true;
    }
    virtual void textViewDidChange(UITextView*) {}
    // Sent whether or not the view has focus, so setting a selection from code may bring it too.
    virtual void textViewDidChangeSelection(UITextView*) {}
    // Called for a tap on a link while the view is read-only.
    virtual bool textViewShouldInteractWithLink(UITextView*, const QVariant& /*link*/) { return true; }
};

// Text of many lines, to be typed or read, that scrolls when there is more than fits.
class UITextView : public UIScrollView {
    Q_OBJECT
    Q_PROPERTY(QString text READ text WRITE setText NOTIFY textChanged)
    Q_PROPERTY(
        NSAttributedString attributedText READ attributedText WRITE setAttributedText NOTIFY textChanged)
    Q_PROPERTY(UIFont font READ font WRITE setFont)
    Q_PROPERTY(QColor textColor READ textColor WRITE setTextColor)
    Q_PROPERTY(NSTextAlignment textAlignment READ textAlignment WRITE setTextAlignment)
    Q_PROPERTY(bool editable READ isEditable WRITE setEditable)
    Q_PROPERTY(bool selectable MEMBER selectable)
    Q_PROPERTY(UIEdgeInsets textContainerInset READ textContainerInset WRITE setTextContainerInset)
    Q_PROPERTY(TextInputTraits::KeyboardType keyboardType MEMBER keyboardType)
    Q_PROPERTY(TextInputTraits::ReturnKeyType returnKeyType MEMBER returnKeyType)
    Q_PROPERTY(TextInputTraits::AutocapitalizationType autocapitalizationType MEMBER autocapitalizationType)
public:
    UITextView() : UITextView(QRectF()) {}
    explicit UITextView(const QRectF& frame);
    // Defined in the source file, where Typing and TextEditor are complete and the unique_ptrs can
    // delete them.
    ~UITextView() override;

    Weak<UITextViewDelegate> delegate() const { return delegate_; }
    void setDelegate(const Weak<UITextViewDelegate>& delegate) { delegate_ = delegate; }

    // With what an input method is composing. Never null.
    QString text() const;
    virtual void setText(const QString& text); // asks and tells nobody, except textChanged
    // Refers to the editor's own text; copy it to keep a version across edits.
    const NSAttributedString& attributedText() const;
    void setAttributedText(const NSAttributedString& text);
    Q_SIGNAL void textChanged(); // every change, typed or set
    const UIFont& font() const { return font_; }
    void setFont(const UIFont& font);
    const QColor& textColor() const { return textColor_; }
    void setTextColor(const QColor& color);
    NSTextAlignment textAlignment() const { return alignment; }
    void setTextAlignment(NSTextAlignment alignment);
    bool isEditable() const { return editable; }
    void setEditable(bool editable);
    // Consulted for focus only when the view is not editable, since an editable one may take focus
    // anyway.
    bool selectable = true;
    void setAllowsUndo(bool allows);

    TextInputTraits::KeyboardType keyboardType = TextInputTraits::DefaultKeyboard;
    TextInputTraits::ReturnKeyType returnKeyType = TextInputTraits::DefaultReturn;
    TextInputTraits::AutocapitalizationType autocapitalizationType = TextInputTraits::Sentences;

    // Means having focus, so it is also true for a read-only view in which text is being selected.
    // Test isEditable() as well where typing matters.
    bool isEditing() const { return isFirstResponder(); }
    NSRange selectedRange() const;
    void setSelectedRange(NSRange range);
    NSRange markedTextRange() const;      // being composed by an input method; false when nothing is
    void insertText(const QString& text); // as if typed
    void deleteBackward();
    // Long lines that wrap count once for each row, so the number can change with the width.
    int numberOfLines() const; // as set at the present width
    // In the content's coordinates.
    QRectF caretRectForPosition(qsizetype position) const;

    // Around the text, beside a padding of 5 points on its left and right.
    static constexpr double lineFragmentPadding = 5;
    const UIEdgeInsets& textContainerInset() const { return containerInset; }
    void setTextContainerInset(const UIEdgeInsets& insets);

    void scrollRangeToVisible(NSRange range);

    // With both flags off the view cannot take focus, though links in it still answer taps.
    bool canBecomeFirstResponder() const override { return editable || selectable; }
    bool becomeFirstResponder() override;
    bool resignFirstResponder() override;
    bool keyPressed(QKeyEvent& event) override;
    bool inputMethodTyped(QInputMethodEvent& event) override;
    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;
    // Taps are handled when the finger lifts. The empty body also keeps the base class's version
    // from running.
    void touchesBegan(const UITouches&, const UIEvent&) override {}
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;

    void drawRect(QPainter& painter, const QRectF& rect) override;
    void layoutSubviews() override;
    QSizeF sizeThatFits(const QSizeF& size) const override;
    QSizeF intrinsicContentSize() const override;
    qreal wrappedHeight(qreal width) const override;
    bool edgesMeasureContent() const override { return false; }

protected:
    // Hands the one delegate to the scroll view, so there is no second one to set.
    UIScrollViewDelegate* scrollDelegate() const override { return delegate_.get(); }

private:
    class Typing;
    friend class Typing;

    TextLayout layoutFor(double width) const;
    const TextLayout& layout() const;
    QPointF textOrigin() const;
    double heightFor(const TextLayout& layout) const;
    qsizetype positionAt(const QPointF& point) const;
    void tapped(const QPointF& point, int taps);
    void selectAlong(UIGestureRecognizer& press);
    void scrollTo(double y);
    void edited();
    void contentChanged();
    void restyle(const QString& attribute, const QVariant& value);

    Weak<UITextViewDelegate> delegate_;
    // Must stay above editor, which is constructed from it and destroyed before it.
    std::unique_ptr<Typing> typing;
    std::unique_ptr<TextEditor> editor;
    UIFont font_;
    QColor textColor_;
    NSTextAlignment alignment = NSTextAlignment::Natural;
    bool editable = true;
    UIEdgeInsets containerInset{0, 8, 0, 8};
    Ref<UIView> caret;
    // Where the last long press began, as a position in the text and not as a point.
    qsizetype pressStart = 0;

    // Mutable because const methods such as caretRectForPosition fill it on demand. Empty means
    // that the next call to layout() builds it.
    mutable std::optional<TextLayout> set;
    // The width that set was built for, and without meaning while set is empty.
    mutable double setWidth = 0;
};
