/*
 * Edits, paints and scrolls text of many lines. Keys, input method events and touches are turned
 * into calls on a TextEditor, which asks permission and reports back through the nested Typing
 * host. A reported edit goes through edited(), which drops the old layout, lays out at once,
 * scrolls to the caret and then tells the listeners. Measuring, hit testing and painting share one
 * cached TextLayout, so whatever changes the look of the text must pass through contentChanged().
 * Layout coordinates start at textOrigin(), which is added or subtracted at each crossing to
 * content coordinates.
 */
#include "platform/ui/UITextView.h"

#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UILongPressGestureRecognizer.h"
#include "platform/ui/text/Caret.h"
#include "platform/ui/text/TextEditor.h"

#include <QPainter>

REGISTER_CLASS(UITextView)

// What the editor asks of the view.
class UITextView::Typing : public TextEditor::Host {
public:
    explicit Typing(UITextView& view) : view(view) {}

    // A read-only view refuses before the delegate is asked.
    bool mayReplace(NSRange range, const QString& replacement) override {
        if (!view.editable) return false;
        const auto delegate = view.delegate();
        // Where the return key sends, Shift+Return must not look like it.
        const QString asked = breaksLine ? QString(QChar::LineSeparator) : replacement;
        // Without a delegate the change is allowed. After Shift+Return the delegate is shown
        // U+2028, although the string handed to the editor is "\n".
        return !delegate || delegate->textViewShouldChangeText(&view, range, asked);
    }
    bool mayType(const QString& typed) override { return TextInputTraits::canType(view.keyboardType, typed); }
    void edited() override { view.edited(); }
    void selectionMoved() override {
        // The highlight needs painting and the caret needs placing, hence both calls. Scrolling is
        // kept for a focused view, so selecting from code does not move one that is merely being
        // read.
        view.setNeedsDisplay();
        view.setNeedsLayout();
        if (view.isEditing()) view.scrollRangeToVisible({view.editor->caret(), 0});
        if (view.delegate()) view.delegate()->textViewDidChangeSelection(&view);
    }
    void returnTyped() override { view.editor->insert("\n"); }
    void lineBreakTyped() override {
        // Raised just around the insert, so that a mayReplace call made during it can tell this
        // break from the return key's.
        breaksLine = true;
        view.editor->insert("\n");
        breaksLine = false;
    }

    // Aims from the middle of the caret by whole caret heights; negative lines go up. A caret with
    // its top at 40 and a height of 20 has its centre at 50: one line down looks at 70, three
    // lines up at -10, which gives the start of the text. Below the last line the answer is the
    // end.
    qsizetype positionBelow(qsizetype position, int lines) const override {
        const QRectF caret = view.layout().caretRect(position);
        const double y = caret.center().y() + lines * caret.height();
        if (y < 0) return 0;
        // Calling last() requires the layout to hold at least one line, even for empty text.
        if (y > view.layout().lines().last().rect.bottom()) return view.text().size();
        return view.layout().positionAtPoint({caret.x(), y});
    }
    // Keeps the last line that starts at or before the position, which relies on lines coming in
    // text order. With lines starting at 0, 6 and 12, position 6 belongs to the second line, not
    // to the end of the first.
    NSRange lineAround(qsizetype position) const override {
        NSRange around{0, 0};
        for (const auto& line : view.layout().lines()) {
            if (line.range.location <= position) around = line.range;
        }
        return around;
    }

private:
    UITextView& view;
    bool breaksLine = false;
};

// The editor is given *typing, so typing must be built first. The order of the members in the
// class ensures that, not the order written here.
UITextView::UITextView(const QRectF& frame)
    : UIScrollView(frame),
      typing(std::make_unique<Typing>(*this)),
      editor(std::make_unique<TextEditor>(*typing)),
      font_(UIFont::systemFontOfSize(Look::bodySize)),
      textColor_(Look::text()),
      caret(make<Caret>()) {
    layer()->drawsLetters = true;
    addSubview(caret);
    addGestureRecognizer(
        make<UILongPressGestureRecognizer>(this, [this](UIGestureRecognizer& press) { selectAlong(press); }));
}

// A view destroyed while it has focus has not gone through resignFirstResponder, so the keyboard
// is put away here.
UITextView::~UITextView() {
    if (isFirstResponder()) UIKeyboard::shared().hide();
}

// --- text

QString UITextView::text() const { return editor->string(); }
const NSAttributedString& UITextView::attributedText() const { return editor->text(); }

void UITextView::setText(const QString& text) {
    // Equal text is skipped only if it has at most one run and nothing is being composed. Setting
    // "ab" over an "ab" whose b is bold must go on, to remove the second style.
    if (text == editor->string() && editor->text().runs().size() <= 1 && !editor->marked()) return;
    // A null string becomes an empty one, which keeps the promise that text() is never null.
    setAttributedText(NSAttributedString(text.isNull() ? QString("") : text));
}

void UITextView::setAttributedText(const NSAttributedString& text) {
    editor->setText(text);
    contentChanged();
    emit textChanged();
}

void UITextView::restyle(const QString& attribute, const QVariant& value) {
    NSAttributedString styled = editor->text();
    // Text in a single run without attributes takes its font and colour from the options in
    // layoutFor, so a new layout is enough and no attribute needs writing.
    if (styled.runs().size() == 1 && styled.runs().first().attributes.isEmpty()) return contentChanged();
    // Works on a copy and covers the full length, so a font or colour set for the view replaces
    // that attribute in every run.
    styled.addAttribute(attribute, value, {0, styled.length()});
    editor->setStyles(styled);
    contentChanged();
}

void UITextView::setFont(const UIFont& font) {
    // An empty font falls back to the body font, so font_ stays usable for layout and for the
    // input method.
    font_ = font ? font : UIFont::systemFontOfSize(Look::bodySize);
    restyle(NSFontAttributeName, QVariant::fromValue(font_));
}

void UITextView::setTextColor(const QColor& color) {
    textColor_ = color;
    restyle(NSForegroundColorAttributeName, color);
}

void UITextView::setTextAlignment(NSTextAlignment newAlignment) {
    // Alignment is not written into the text; layoutFor passes it on as an option.
    alignment = newAlignment;
    contentChanged();
}

void UITextView::setEditable(bool isEditable) {
    editable = isEditable;
    if (!editable && isEditing()) resignFirstResponder();
}

void UITextView::setAllowsUndo(bool allows) { editor->allowsUndo = allows; }

void UITextView::setTextContainerInset(const UIEdgeInsets& insets) {
    containerInset = insets;
    contentChanged();
}

NSRange UITextView::selectedRange() const { return editor->selection(); }
void UITextView::setSelectedRange(NSRange range) { editor->select(range); }
NSRange UITextView::markedTextRange() const { return editor->marked(); }
void UITextView::insertText(const QString& text) { editor->insert(text); }
void UITextView::deleteBackward() { editor->deleteBackward(); }

void UITextView::contentChanged() {
    // layout() notices a new width by itself but no other change, so without this reset the old
    // lines would go on being drawn.
    set.reset();
    setNeedsDisplay();
    setNeedsLayout();
    invalidateIntrinsicContentSize();
}

void UITextView::edited() {
    contentChanged();
    layoutSubviews(); // the owner may ask for the new height at once
    // Comes after layoutSubviews, since scrollTo clamps to limits that depend on the content size.
    // Listeners follow last and find everything up to date.
    scrollRangeToVisible({editor->caret(), 0});
    emit textChanged();
    if (delegate_) delegate_->textViewDidChange(this);
    NotificationCenter::shared().post(UITextViewTextDidChangeNotification, this);
}

// --- setting and painting

TextLayout UITextView::layoutFor(double width) const {
    TextLayout::Options options;
    // With a width of 320 and side insets of 10, lines get 320 - 20 - 10 = 290. A view that has no
    // width yet would come out negative and gets 1 instead.
    options.width =
        qMax(1.0, width - containerInset.left() - containerInset.right() - 2 * lineFragmentPadding);
    options.font = font_;
    options.color = textColor_;
    options.paragraph.alignment = alignment;
    return TextLayout(editor->text(), options);
}

// The reference points into the cache, so do not hold it across contentChanged() or a change of
// width, either of which replaces the object.
const TextLayout& UITextView::layout() const {
    if (!set || setWidth != bounds().width()) {
        setWidth = bounds().width();
        set.emplace(layoutFor(setWidth));
    }
    return *set;
}

int UITextView::numberOfLines() const { return int(layout().lines().size()); }

// With a left inset of 10 and a top inset of 4 the text starts at (15, 4).
QPointF UITextView::textOrigin() const {
    return {containerInset.left() + lineFragmentPadding, containerInset.top()};
}

double UITextView::heightFor(const TextLayout& layout) const {
    // Rounded up so that a fraction of a point does not cut the last line: 40.2 becomes 41.
    return std::ceil(layout.size().height() + containerInset.top() + containerInset.bottom());
}

QRectF UITextView::caretRectForPosition(qsizetype position) const {
    QRectF rect = layout().caretRect(position).translated(textOrigin());
    rect.setWidth(Caret::width);
    return rect;
}

qsizetype UITextView::positionAt(const QPointF& point) const {
    return layout().positionAtPoint(point - textOrigin());
}

void UITextView::drawRect(QPainter& painter, const QRectF&) {
    // The highlight is painted before the text so that the letters lie on top of it.
    if (isEditing())
        drawSelection(painter, layout(), textOrigin(), *editor, selectionColor(textColor_, tintColor()));
    layout().draw(painter, textOrigin());
}

void UITextView::layoutSubviews() {
    UIScrollView::layoutSubviews();
    // The content is exactly as wide as the view, so only its height can give room to scroll.
    setContentSize({bounds().width(), heightFor(layout())});
    const double y = contentOffset().y(); // beyond the end when the view has grown with its text
    // If the largest offset falls from 300 to 200 because the view grew, an offset of 300 is
    // brought back to 200. During a drag or its slowing down the offset is left alone.
    if (y > maximumContentOffset().y() && !isDragging() && !isDecelerating()) scrollTo(y);
    // A selection of some length shows as a highlight instead of a caret.
    caret->setHidden(!isEditing() || !editable || editor->selection().length > 0);
    caret->setFrame(caretRectForPosition(editor->caret()));
    // The cast holds because the constructor fills caret with make<Caret>().
    static_cast<Caret*>(caret.get())->restart();
}

QSizeF UITextView::sizeThatFits(const QSizeF& size) const {
    // No width means no wrapping. The height passed in is ignored.
    const double width = size.width() > 0 ? size.width() : TextLayout::Unlimited;
    const TextLayout fitting = layoutFor(width);
    const double used = fitting.size().width() + containerInset.left() + containerInset.right();
    // Text 100.4 wide with side insets of 10 needs 130.4, rounded up to 131.
    return {std::ceil(used + 2 * lineFragmentPadding), heightFor(fitting)};
}

// A text view that scrolls takes the room it is given.
QSizeF UITextView::intrinsicContentSize() const {
    return isScrollEnabled() ? QSizeF(noIntrinsicMetric, noIntrinsicMetric) : sizeThatFits({});
}

qreal UITextView::wrappedHeight(qreal width) const {
    return isScrollEnabled() ? noIntrinsicMetric : sizeThatFits({width, 0}).height();
}

// --- scrolling

void UITextView::scrollTo(double y) {
    const double first = minimumContentOffset().y(), last = maximumContentOffset().y();
    // std::clamp requires that first is not above last.
    setContentOffset({contentOffset().x(), std::clamp(y, first, last)}, false);
}

// Insets are counted in, so the first and last lines bring their margin into view. In a view 200
// high at offset 0, a bottom edge of 230 scrolls to 30. The bottom is tested first and wins when
// both edges are out of sight.
void UITextView::scrollRangeToVisible(NSRange range) {
    const double top = caretRectForPosition(range.location).top() - containerInset.top();
    const double bottom = caretRectForPosition(range.end()).bottom() + containerInset.bottom();
    const double y = contentOffset().y();
    if (bottom > y + bounds().height()) return scrollTo(bottom - bounds().height());
    if (top < y) scrollTo(top);
}

// --- touches

void UITextView::touchesEnded(const UITouches& touches, const UIEvent&) {
    tapped(touches.first()->locationInView(this), touches.first()->tapCount());
}

void UITextView::tapped(const QPointF& point, int taps) {
    // Links answer taps only while the view is read-only, and such a tap does not take focus. In
    // an editable view it places the caret.
    if (!editable) {
        const QVariant link = layout().linkAtPoint(point - textOrigin());
        if (link.isValid() && delegate_) {
            delegate_->textViewShouldInteractWithLink(this, link);
            return;
        }
    }
    if (!becomeFirstResponder()) return;
    // Looked up after taking focus, because the delegate called on the way may have changed the
    // text.
    const qsizetype position = positionAt(point);
    if (taps == 2)
        editor->selectWordAt(position);
    else if (taps > 2)
        editor->select({0, editor->string().size()});
    else
        editor->select({position, 0});
}

// A finger that rests and then moves selects what it passes.
void UITextView::selectAlong(UIGestureRecognizer& press) {
    const qsizetype position = positionAt(press.locationInView(this));
    if (press.state() == UIGestureRecognizer::Began) {
        if (!becomeFirstResponder()) return;
        // Remembered as the fixed end of the selection; the word picked here lasts until the
        // finger reaches another position.
        pressStart = position;
        editor->selectWordAt(position);
    } else if (press.state() == UIGestureRecognizer::Changed && isEditing() && position != pressStart) {
        // The test for editing above keeps a press whose focus was refused from selecting
        // anything.
        editor->selectFrom(pressStart, position);
    }
}

// --- editing

bool UITextView::becomeFirstResponder() {
    // Asking again is harmless: the delegate is not consulted or told twice.
    if (isFirstResponder()) return true;
    if (!canBecomeFirstResponder()) return false;
    if (editable && delegate_ && !delegate_->textViewShouldBeginEditing(this)) return false;
    if (!UIView::becomeFirstResponder()) return false;
    setNeedsDisplay();
    setNeedsLayout();
    // A read-only view takes focus for selecting alone: no keyboard, no delegate calls and no
    // notification.
    if (!editable) return true;
    UIKeyboard::shared().show();
    if (delegate_) delegate_->textViewDidBeginEditing(this);
    NotificationCenter::shared().post(UITextViewTextDidBeginEditingNotification, this);
    return true;
}

bool UITextView::resignFirstResponder() {
    if (!isFirstResponder()) return true;
    if (editable && delegate_ && !delegate_->textViewShouldEndEditing(this)) return false;
    if (!UIView::resignFirstResponder()) return false;
    // Ends any composition once focus is really gone; the returns above leave it untouched when
    // the delegate or the base class refuses.
    editor->unmark();
    UIKeyboard::shared().hide();
    setNeedsDisplay();
    setNeedsLayout();
    if (!editable) return true;
    if (delegate_) delegate_->textViewDidEndEditing(this);
    NotificationCenter::shared().post(UITextViewTextDidEndEditingNotification, this);
    return true;
}

bool UITextView::keyPressed(QKeyEvent& event) {
    // The editor goes first, and keys it does not take pass on to UIView. A read-only view sends
    // keys here too, where mayReplace refuses changes.
    return (isFirstResponder() && editor->keyPressed(event)) || UIView::keyPressed(event);
}

bool UITextView::inputMethodTyped(QInputMethodEvent& event) {
    if (!editable || !isFirstResponder()) return false;
    editor->inputMethodTyped(event);
    return true;
}

QVariant UITextView::inputMethodQuery(Qt::InputMethodQuery query) const {
    if (query == Qt::ImEnabled) return editable;
    const QRectF caretOnScreen = convertRectToView(caretRectForPosition(editor->caret()), nullptr);
    return answerInputMethod(query, *editor, font_, caretOnScreen, keyboardType, false);
}

#include "moc_UITextView.cpp"
