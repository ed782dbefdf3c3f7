/*
 * Shows a note or a footnote in a pop-up that points at a place in a view. Both kinds build a page
 * from the shortened text and meet in show(), which removes the former pop-up, measures the text
 * and presents the new one. They differ in colours, and only a note reacts to a tap.
 */
#include "app/Reader/Notes/NotePopover.h"

#include "app/Reader/Notes/ZQNotePopViewController.h"
#include "platform/core/Queue.h"
#include "platform/ui/popover/PopoverController.h"

namespace {
// A pop-up lays out all of its text at once. Even a long note has some thousand letters.
QString shownPart(const QString& text) {
    constexpr qsizetype most = 50'000;
    return text.size() > most ? text.left(most) + "……" : text;
}
}

// Defined here because the header only declares PopoverController, whose full type is needed to
// destroy the reference.
NotePopover::NotePopover() = default;
NotePopover::~NotePopover() = default;

void NotePopover::showNote(const Ref<ZQBookMark>& note, const QPointF& point, UIView* view) {
    const auto page = make<ZQNotePopViewController>(shownPart(note->noteText), Qt::white);
    connect(page.get(), &ZQNotePopViewController::didBeClicked, this, [this, note] {
        // The pop-up goes first, so that didTapNote can open something else in its place.
        dismiss();
        didTapNote(note);
    });
    show(page, {55, 55, 55}, {95, 95, 95}, point, view);
}

void NotePopover::showFootnote(const QString& text, const QPointF& point, UIView* view) {
    show(make<ZQNotePopViewController>(shownPart(text), Qt::black), {255, 242, 178}, {128, 82, 41}, point,
         view);
}

void NotePopover::show(const Ref<ZQNotePopViewController>& page, const QColor& fill, const QColor& stroke,
                       const QPointF& point, UIView* view) {
    dismiss();
    // In a view 600 high the limit is 200. A text that needs 120 gets 120, and one that reaches
    // 200 is held there and gets insets at the sides.
    const double highest = view->height() / 3;
    const QSizeF size = page->textView->sizeThatFits({300, highest}).expandedTo({40, 30});
    popover = make<PopoverController>(page);
    popover->theme.fillColor = fill;
    popover->theme.strokeColor = stroke;
    popover->theme.shadowColor = QColor(0, 0, 0, 191);
    if (size.height() >= highest) popover->theme.contentInsets = {0, 6, 0, 10};
    popover->setPopoverContentSize({size.width(), std::min(size.height(), highest)});
    // The rectangle has no width and reaches 10 points above and below the point, which keeps the
    // arrow off the line of text.
    popover->presentPopoverFromRect({point.x(), point.y() - 10, 0, 20}, view, PopoverArrow::UpOrDown, true);
}

void NotePopover::dismiss() {
    if (popover) popover->dismissPopover(false);
}
