#pragma once

#include "app/Services/OpenBooks/Marks/ZQBookMark.h"
#include "platform/ui/UIButton.h"

// The icon at the end of a note.
class NoteButton : public UIButton {
    Q_OBJECT
public:
    Ref<ZQBookMark> note;
};

// All that lies over the text of a page: the selection, highlights, and the lines and icons of notes. Only
// the icons take touches. It is hidden while it has nothing to show, so a plain page costs nothing more.
class SelectionMaskView : public UIView {
    Q_OBJECT
public:
    explicit SelectionMaskView(const QRectF& frame);

    const QList<QRectF>& selectedRects() const { return selected; }
    void setSelectedRects(const QList<QRectF>& rects) { replace(selected, rects); }
    void setActiveUnderLine(const QList<QRectF>& rects) { replace(underlined, rects); }
    // Search hits, or what is being read aloud.
    const QList<QRectF>& highlightedRects() const { return highlighted; }
    void setHighlightedRects(const QList<QRectF>& rects) { replace(highlighted, rects); }
    // It looks like a selection, but outlasts any.
    const QList<QRectF>& currentHitRects() const { return currentHit; }
    void setCurrentHitRects(const QList<QRectF>& rects) { replace(currentHit, rects); }
    void setNotes(const QList<Ref<ZQReadNote>>& notes); // with their rectangles

    Q_SIGNAL void noteButtonClicked(NoteButton* button);

    void drawRect(QPainter& painter, const QRectF& rect) override;
    UIView* hitTest(const QPointF& point, const UIEvent* event) override;

private:
    void replace(QList<QRectF>& shown, const QList<QRectF>& rects);
    void addNoteButton(const Ref<ZQReadNote>& note);
    void hideWhenEmpty();

    QList<QRectF> selected, underlined, highlighted, currentHit;
    QList<Ref<ZQReadNote>> notes_;
    QList<Ref<NoteButton>> notesButtons;
};
