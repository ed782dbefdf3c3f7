/*
 * Shows and edits a single line of text. A TextEditor holds the text, the selection and the marked
 * range; keys, input methods and touches go to it, and it answers through Typing, which asks the
 * delegate before a change and has the field refresh after it. Drawing, the caret and the search
 * for a touched position use the same layout and textOrigin, so they agree on where a letter
 * stands. refresh asks for layout and drawing, and the layout pass settles the side views, then
 * the scrolling, then the caret.
 */
#include "platform/ui/UITextField.h"

#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIImage.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/drawing/Pixels.h"
#include "platform/ui/text/Caret.h"
#include "platform/ui/text/TextEditor.h"
#include "platform/ui/text/TextLayout.h"

#include <QPainter>

REGISTER_CLASS(UITextField)

namespace {
constexpr double clearSide = 16;
constexpr QChar dot{0x25CF};
constexpr double dotScale = 0.6;

double borderInset(UITextField::BorderStyle border) {
    return border == UITextField::NoBorder ? 0 : border == UITextField::Line ? 4 : 7;
}
}

// What the editor asks of the field.
class UITextField::Typing : public TextEditor::Host {
public:
    explicit Typing(UITextField& field) : field(field) {}

    bool mayReplace(NSRange range, const QString& replacement) override {
        const auto delegate = field.delegate();
        return !delegate || delegate->textFieldShouldChangeCharacters(&field, range, replacement);
    }
    bool mayType(const QString& typed) override {
        return TextInputTraits::canType(field.keyboardType, typed);
    }
    void edited() override { field.edited(); }
    void selectionMoved() override { field.refresh(); }
    void returnTyped() override { field.returnPressed(); }
    // There is one line, so moving down goes to the end of the text and moving up to its start.
    qsizetype positionBelow(qsizetype, int lines) const override {
        return lines > 0 ? field.editor->string().size() : 0;
    }
    NSRange lineAround(qsizetype) const override { return {0, field.editor->string().size()}; }

private:
    UITextField& field;
};

// Members are initialised in the order of their declaration, and the editor is built from *typing,
// so typing has to be declared before it.
UITextField::UITextField(const QRectF& frame)
    : UIControl(frame),
      typing(std::make_unique<Typing>(*this)),
      editor(std::make_unique<TextEditor>(*typing)),
      placeholderColor_(Look::placeholder()),
      textColor_(Look::text()),
      font_(UIFont::systemFontOfSize(Look::bodySize)),
      clearButton(make<UIButton>()),
      caret(make<Caret>()) {
    layer()->drawsLetters = true;
    setOpaque(false);
    setHorizontalHugging(100);
    clearButton->setHidden(true);
    // The button is 16 by 16; 14 more on each side makes 44 by 44 for the finger.
    clearButton->touchOutsets = {14, 14, 14, 14};
    clearButton->addTarget(this, &UITextField::clear, TouchUpInside);
    addSubview(clearButton);
    addSubview(caret);
}

UITextField::~UITextField() {
    // A field destroyed during editing never gets to resignFirstResponder, which hides the
    // keyboard otherwise.
    if (isFirstResponder()) UIKeyboard::shared().hide();
}

// --- what it shows

QString UITextField::text() const { return editor->string(); }

void UITextField::setText(const QString& text) {
    // Setting the same text again keeps the caret and emits nothing, so a binding that writes the
    // value back doesn't go round in circles. Marked text is replaced even by an equal string.
    if (text == editor->string() && !editor->marked()) return;
    editor->setText(NSAttributedString(text.isNull() ? QString("") : text));
    refresh();
    emit textChanged();
}

NSAttributedString UITextField::attributedText() const {
    // The styled text is kept beside the editor's and counts only while both have the same
    // characters. After typing has changed them, plain text is returned.
    return styled.string() == text() ? styled : NSAttributedString(text());
}

void UITextField::setAttributedText(const NSAttributedString& text) {
    setText(text.string());
    styled = text;
    refresh();
}

void UITextField::setPlaceholder(const QString& placeholder) {
    placeholder_ = placeholder;
    setNeedsDisplay();
    invalidateIntrinsicContentSize();
}

void UITextField::setPlaceholderColor(const QColor& color) {
    placeholderColor_ = color;
    setNeedsDisplay();
}

void UITextField::setFont(const UIFont& font) {
    font_ = font ? font : UIFont::systemFontOfSize(Look::bodySize);
    refresh();
    invalidateIntrinsicContentSize();
}

void UITextField::setTextColor(const QColor& color) {
    textColor_ = color;
    setNeedsDisplay();
}

void UITextField::setTextAlignment(NSTextAlignment newAlignment) {
    alignment = newAlignment;
    refresh();
}

void UITextField::setBorderStyle(BorderStyle style) {
    border = style;
    refresh();
}

void UITextField::setSecureTextEntry(bool isSecure) {
    secure = isSecure;
    // Text shown as dots must not be readable through the clipboard.
    editor->allowsCopying = !secure;
    refresh();
}

void UITextField::setClearButtonMode(ViewMode mode) {
    clearMode = mode;
    // The image is fetched only when a mode can show the button, and one that is already set
    // stays.
    if (mode != Never && !clearButton->image())
        clearButton->setImage(UIImage::imageNamed("field_clear"), Normal);
    refresh();
}

void UITextField::setLeftView(const Ref<UIView>& view) {
    if (leftView_) leftView_->removeFromSuperview();
    leftView_ = view;
    if (view) addSubview(view);
    refresh();
}

void UITextField::setLeftViewMode(ViewMode mode) {
    leftMode = mode;
    refresh();
}

void UITextField::setRightView(const Ref<UIView>& view) {
    if (rightView_) rightView_->removeFromSuperview();
    rightView_ = view;
    if (view) addSubview(view);
    refresh();
}

void UITextField::setRightViewMode(ViewMode mode) {
    rightMode = mode;
    refresh();
}

bool UITextField::shows(ViewMode mode) const {
    return mode == Always || (mode == WhileEditing && isEditing()) || (mode == UnlessEditing && !isEditing());
}

// --- places

QRectF UITextField::leftViewRectForBounds(const QRectF& bounds) const {
    const QSizeF size = leftView_ ? leftView_->size() : QSizeF();
    return {{bounds.x(), bounds.center().y() - size.height() / 2}, size};
}

QRectF UITextField::rightViewRectForBounds(const QRectF& bounds) const {
    const QSizeF size = rightView_ ? rightView_->size() : QSizeF();
    return {{bounds.right() - size.width(), bounds.center().y() - size.height() / 2}, size};
}

QRectF UITextField::clearButtonRectForBounds(const QRectF& bounds) const {
    return {bounds.right() - clearSide - 5, bounds.center().y() - clearSide / 2, clearSide, clearSide};
}

// A side view that shows widens the inset to its own width if that is larger: with an inset of 7,
// a left view of 30 gives 30 and one of 4 leaves 7. The clear button's room is 26, its 16 and 5 on
// either side, and is kept while the text is still empty, so the first letter doesn't narrow the
// space.
QRectF UITextField::textRectForBounds(const QRectF& bounds) const {
    double left = borderInset(border), right = borderInset(border);
    if (leftView_ && shows(leftMode)) left = qMax(left, leftView_->width());
    if (rightView_ && shows(rightMode))
        right = qMax(right, rightView_->width());
    else if (shows(clearMode))
        right = clearSide + 10;
    return bounds.adjusted(left, 0, -right, 0);
}

QSizeF UITextField::intrinsicContentSize() const {
    const QString& widest = editor->string().isEmpty() ? placeholder_ : editor->string();
    const double height = font_.lineHeight() + (border == NoBorder ? 2 : 12);
    // What textRectForBounds takes off at the sides is added to the text: with bounds of 200 and a
    // text rectangle of 186, a text of 100 asks for 116.
    return {boundingSize(widest, font_).width() + bounds().width() - textRectForBounds(bounds()).width() + 2,
            std::ceil(height)};
}

QSizeF UITextField::sizeThatFits(const QSizeF&) const { return intrinsicContentSize(); }

void UITextField::refresh() {
    setNeedsLayout();
    setNeedsDisplay();
}

void UITextField::layoutSubviews() {
    UIControl::layoutSubviews();
    const bool clearable = shows(clearMode) && !editor->string().isEmpty() && isEnabled();
    clearButton->setHidden(!clearable);
    clearButton->setFrame(clearButtonRectForBounds(bounds()));
    if (leftView_) {
        leftView_->setHidden(!shows(leftMode));
        leftView_->setFrame(leftViewRectForBounds(bounds()));
    }
    if (rightView_) {
        rightView_->setHidden(!shows(rightMode));
        rightView_->setFrame(rightViewRectForBounds(bounds()));
    }
    // This comes before caretRect, which depends on scrolled through textOrigin.
    keepCaretVisible();
    caret->setHidden(!isEditing() || editor->selection().length > 0);
    caret->setFrame(caretRect());
    static_cast<Caret*>(caret.get())->restart();
}

// --- text on the screen

QString UITextField::shownText() const {
    // One character stands for one character here, so positions in the shown text are also
    // positions in the editor's text. The caret and positionAt rely on that.
    return secure ? QString(editor->string().size(), dot) : QString(editor->string()).replace('\n', ' ');
}

TextLayout UITextField::layout() const {
    TextLayout::Options options;
    options.numberOfLines = 1;
    // A font of 20 points draws its dots at 12.
    options.font = secure ? font_.fontWithSize(font_.pointSize() * dotScale) : font_;
    options.color = textColor_;
    options.paragraph.lineBreakMode = NSLineBreakMode::Clipping;
    // Styling is used only while it matches what is shown; edited text, or text with a line break,
    // which is shown as a space, is laid out plain.
    if (!secure && styled.string() == shownText()) return TextLayout(styled, options);
    const double gap = secure ? 2 : 0;
    return TextLayout(NSAttributedString(shownText(), {{NSKernAttributeName, gap}}), options);
}

QPointF UITextField::textOrigin() const {
    const QRectF rect = isEditing() ? editingRectForBounds(bounds()) : textRectForBounds(bounds());
    // Alignment counts only when there is room to spare; longer text starts at the left and is
    // moved by scrolled. A text of 60 in a rectangle of 100 that starts at 7 begins at 27 when
    // centred and at 46 when right-aligned.
    const double room = rect.width() - layout().size().width();
    double x = rect.x() - scrolled;
    if (room > 0 && alignment == NSTextAlignment::Center) x = rect.x() + room / 2;
    if (room > 0 && alignment == NSTextAlignment::Right) x = rect.right() - layout().size().width() - 1;
    return {x, rect.center().y() - layout().size().height() / 2};
}

QRectF UITextField::caretRect() const {
    const double x = textOrigin().x() + layout().caretX(editor->caret());
    return {x, bounds().center().y() - font_.lineHeight() / 2, Caret::width, font_.lineHeight()};
}

void UITextField::keepCaretVisible() {
    const double room = editingRectForBounds(bounds()).width();
    const double width = layout().size().width() + Caret::width;
    const double x = layout().caretX(editor->caret());
    if (!isEditing() || width <= room) {
        scrolled = 0;
        return;
    }
    // Moves the text no further than the caret needs. With a room of 100, a caret 2 wide at 150
    // and scrolled at 0, the result is 52; if the caret then goes back to 30, it is 30.
    scrolled = qBound(x + Caret::width - room, scrolled, x);
    // Keeps the text from leaving a gap at either end, such as after characters have been deleted.
    scrolled = qBound(0.0, scrolled, width - room);
}

qsizetype UITextField::positionAt(const QPointF& point) const {
    // The height of the touch is replaced by 1, inside the only line, so a touch above or below
    // the letters counts too.
    return layout().positionAtPoint({point.x() - textOrigin().x(), 1});
}

void UITextField::drawRect(QPainter& painter, const QRectF&) {
    painter.setRenderHint(QPainter::Antialiasing);
    if (border != NoBorder) {
        const double radius = border == RoundedRect ? Look::cornerRadius : 0;
        const QTransform transform = painter.transform();
        const double line = inWholePixels(Look::hairline, transform), half = line / 2;
        painter.setPen(QPen(border == Line ? Look::text() : QColor(205, 205, 205), line));
        painter.setBrush(border == RoundedRect && !backgroundColor().isValid() ? QBrush(Look::surface())
                                                                               : Qt::NoBrush);
        // A pen paints half its width on each side of the path, so the path lies half a line
        // inside and the border isn't cut at the edge.
        painter.drawRoundedRect(onPixels(bounds(), transform).adjusted(half, half, -half, -half), radius,
                                radius);
    }
    if (!isEnabled()) painter.setOpacity(painter.opacity() * 0.5);
    if (editor->string().isEmpty()) {
        TextLayout::Options options;
        const QRectF rect = placeholderRectForBounds(bounds());
        // The placeholder gets a width, so its layout aligns and shortens it; typed text has none
        // and is placed by textOrigin.
        options.width = rect.width();
        options.numberOfLines = 1;
        options.font = font_;
        options.color = placeholderColor_;
        options.paragraph.alignment = alignment;
        options.paragraph.lineBreakMode = NSLineBreakMode::TruncatingTail;
        TextLayout(placeholder_, options)
            .draw(painter, {rect.x(), rect.center().y() - font_.lineHeight() / 2});
        return;
    }
    // Scrolled text begins left of its rectangle and would otherwise run over the border and the
    // side views.
    painter.setClipRect(textRectForBounds(bounds()).adjusted(-1, 0, 1, 0), Qt::IntersectClip);
    const TextLayout set = layout();
    const QPointF origin = textOrigin();
    // Drawn first, so the letters stay on top of the selection.
    if (isEditing()) drawSelection(painter, set, origin, *editor, selectionColor(textColor_, tintColor()));
    set.draw(painter, origin);
}

// --- editing

bool UITextField::becomeFirstResponder() {
    // A field that is already editing neither asks nor tells the delegate again.
    if (isFirstResponder()) return true;
    if (!canBecomeFirstResponder() || (delegate_ && !delegate_->textFieldShouldBeginEditing(this)))
        return false;
    if (!UIControl::becomeFirstResponder()) return false;
    UIKeyboard::shared().show();
    // The delegate can still refuse in textFieldShouldClear. When it doesn't, EditingChanged is
    // sent before EditingDidBegin.
    if (clearsOnBeginEditing && !editor->string().isEmpty()) clear();
    editor->select({editor->string().size(), 0});
    refresh();
    if (delegate_) delegate_->textFieldDidBeginEditing(this);
    sendActions(EditingDidBegin);
    NotificationCenter::shared().post(UITextFieldTextDidBeginEditingNotification, this);
    return true;
}

bool UITextField::resignFirstResponder() {
    if (!isFirstResponder()) return true;
    if (delegate_ && !delegate_->textFieldShouldEndEditing(this)) return false;
    if (!UIControl::resignFirstResponder()) return false;
    // Marked text is settled now, because inputMethodTyped accepts nothing once the field has
    // resigned.
    editor->unmark();
    UIKeyboard::shared().hide();
    refresh();
    if (delegate_) delegate_->textFieldDidEndEditing(this);
    sendActions(EditingDidEnd);
    NotificationCenter::shared().post(UITextFieldTextDidEndEditingNotification, this);
    return true;
}

// Reports changes made by typing and by clear. setText doesn't come through here and emits
// textChanged alone, so targets of EditingChanged don't hear of text set by code.
void UITextField::edited() {
    refresh();
    emit textChanged();
    sendActions(EditingChanged);
    NotificationCenter::shared().post(UITextFieldTextDidChangeNotification, this);
}

void UITextField::returnPressed() {
    if (enablesReturnKeyAutomatically && editor->string().isEmpty()) return;
    if (delegate_ && !delegate_->textFieldShouldReturn(this)) return;
    // Return ends editing only if something listens for EditingDidEndOnExit; otherwise the field
    // keeps the keyboard.
    if (!hasTargets(EditingDidEndOnExit)) return;
    sendActions(EditingDidEndOnExit);
    resignFirstResponder();
}

void UITextField::clear() {
    if (delegate_ && !delegate_->textFieldShouldClear(this)) return;
    editor->setText(NSAttributedString(QString("")));
    edited();
}

void UITextField::setSelectedTextRange(NSRange range) { editor->select(range); }
NSRange UITextField::markedTextRange() const { return editor->marked(); }
void UITextField::insertText(const QString& text) { editor->insert(text); }
void UITextField::deleteBackward() { editor->deleteBackward(); }

bool UITextField::keyPressed(QKeyEvent& event) {
    // The editor gets the key first while the field is editing; one it doesn't use goes on to the
    // base class.
    return (isFirstResponder() && editor->keyPressed(event)) || UIControl::keyPressed(event);
}

bool UITextField::inputMethodTyped(QInputMethodEvent& event) {
    if (!isFirstResponder()) return false;
    editor->inputMethodTyped(event);
    return true;
}

QVariant UITextField::inputMethodQuery(Qt::InputMethodQuery query) const {
    return answerInputMethod(query, *editor, font_, convertRectToView(caretRect(), nullptr), keyboardType,
                             secure);
}

// --- touches

bool UITextField::beginTracking(UITouch* touch, const UIEvent&) {
    // Serves as the fixed end of a selection made by dragging, and lets endTracking tell a tap
    // from a drag.
    dragStart = positionAt(touch->locationInView(this));
    return true;
}

bool UITextField::continueTracking(UITouch* touch, const UIEvent&) {
    if (isEditing()) editor->selectFrom(dragStart, positionAt(touch->locationInView(this)));
    return true;
}

void UITextField::endTracking(UITouch* touch, const UIEvent&) {
    // A finger lifted outside the field doesn't start editing.
    if (!touch || !isTouchInside()) return;
    const bool wasEditing = isEditing();
    if (!becomeFirstResponder()) return;
    // Worked out after becomeFirstResponder, which may clear the text and makes textOrigin use the
    // editing rectangle.
    const qsizetype position = positionAt(touch->locationInView(this));
    // Two taps select a word and more select everything. A single one places the caret when
    // editing has just begun or the finger ended where it started; after a drag the selection
    // stays.
    if (touch->tapCount() == 2)
        editor->selectWordAt(position);
    else if (touch->tapCount() > 2)
        editor->select({0, editor->string().size()});
    else if (!wasEditing || position == dragStart)
        editor->select({position, 0});
}

#include "moc_UITextField.cpp"
