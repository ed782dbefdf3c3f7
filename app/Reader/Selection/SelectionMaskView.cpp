/*
 * Paints the marks over a page's text from lists of rectangles and places an icon at the end of
 * each note that has text. The setters for selection, underline, highlight and search hit go
 * through one replace, which asks for a redraw only where a list differs; notes are redrawn as a
 * whole. After a change the view shows or hides itself by whether any list has content.
 */
#include "app/Reader/Selection/SelectionMaskView.h"

#include <QPainter>

namespace {
const QColor selectionFill(255, 23, 23, 100);
const QColor highlightFill(255, 168, 0, 114);
constexpr double underlineGap = 4;

void fillRects(QPainter& painter, const QList<QRectF>& rects, const QColor& color) {
    if (rects.isEmpty()) return;
    QPainterPath path;
    // With one winding path, overlapping rectangles are filled once; separate fills would darken
    // the overlap, and the odd-even rule would leave it blank.
    path.setFillRule(Qt::WindingFill);
    for (const QRectF& rect : rects)
        path.addRect(rect);
    painter.fillPath(path, color);
}

void underlineRects(QPainter& painter, const QList<QRectF>& rects, const QColor& color) {
    for (const QRectF& rect : rects) {
        // Whole points keep the lines even: a rectangle from 10.6 to 50.9 with its bottom at 100.7
        // gets a line from 10 to 50, at 103.5 to 104.5.
        const double left = std::trunc(rect.left()), y = std::trunc(rect.bottom()) + underlineGap;
        painter.fillRect(QRectF(left, y - 0.5, std::trunc(rect.right()) - left, 1), color);
    }
}
}

SelectionMaskView::SelectionMaskView(const QRectF& frame) : UIView(frame) {
    setAutoresizingMask(FlexibleWidth | FlexibleHeight);
    hideWhenEmpty();
}

void SelectionMaskView::hideWhenEmpty() {
    setHidden(selected.isEmpty() && underlined.isEmpty() && highlighted.isEmpty() && currentHit.isEmpty() &&
              notes_.isEmpty());
}

// A handle that is dragged changes a line or two, so only those are drawn again.
void SelectionMaskView::replace(QList<QRectF>& shown, const QList<QRectF>& rects) {
    for (const QRectF& rect : shown + rects)
        if (!shown.contains(rect) || !rects.contains(rect))
            setNeedsDisplayInRect(rect.adjusted(-1, -1, 1, underlineGap + 1));
    shown = rects;
    hideWhenEmpty();
}

void SelectionMaskView::setNotes(const QList<Ref<ZQReadNote>>& notes) {
    if (notes.isEmpty() && notes_.isEmpty()) return;
    notes_ = notes;
    // The old icons go first, or they would pile up with each new list.
    for (const Ref<NoteButton>& button : std::exchange(notesButtons, {}))
        button->removeFromSuperview();
    for (const Ref<ZQReadNote>& note : notes)
        if (!textOrEmpty(note->noteText).isEmpty()) addNoteButton(note);
    hideWhenEmpty();
    setNeedsDisplay();
}

void SelectionMaskView::addNoteButton(const Ref<ZQReadNote>& note) {
    if (note->rects.isEmpty() || note->rects.last().isEmpty()) return;
    const auto button = make<NoteButton>();
    button->note = note;
    button->accessibilityLabel = "查看笔记";
    button->setImage(UIImage::imageNamed("iPhone_line_morebt"));
    button->setSize({20, 20});
    button->setCenter(note->rects.last().bottomRight() + QPointF(0, 5));
    button->addTarget(
        this, [this, icon = button.get()] { emit noteButtonClicked(icon); }, UIControl::TouchUpInside);
    addSubview(button);
    notesButtons << button;
}

void SelectionMaskView::drawRect(QPainter& painter, const QRectF&) {
    fillRects(painter, highlighted, highlightFill);
    fillRects(painter, currentHit + selected, selectionFill);
    if (!underlined.isEmpty()) underlineRects(painter, underlined, ZQBookMark::lastSelectedColor());
    for (const Ref<ZQReadNote>& note : notes_)
        underlineRects(painter, note->rects, note->noteColor());
}

UIView* SelectionMaskView::hitTest(const QPointF& point, const UIEvent* event) {
    UIView* hit = UIView::hitTest(point, event);
    // Answering null for the mask itself lets the touch through to the text beneath.
    return hit == this ? nullptr : hit;
}

#include "moc_SelectionMaskView.cpp"
