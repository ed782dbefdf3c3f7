#pragma once

#include "app/Reader/Selection/Passage.h"
#include "app/Reader/Selection/ZQSelectionHandler.h"
#include "app/Reader/Selection/ZQTagView.h"
#include "platform/ui/UIGestureRecognizer.h"

// The one selection of text in the application: the pages that hold a part of it, and its two handles.
class ZQSelectionHandlerMaster {
public:
    enum Status { None = 0, Selecting = 1 };

    static ZQSelectionHandlerMaster& shared();

    Status status = None;
    QList<Ref<ZQSelectionHandler>> selectionHits; // of two neighbouring pages at most
    const Ref<ZQTagView> tagHeader = make<ZQTagView>(ZQTagView::Head);
    const Ref<ZQTagView> tagTailer = make<ZQTagView>(ZQTagView::Tail);
    ZQTagView* touchedTag = nullptr; // the one that the finger holds

    // From now on the handles' gesture is the only one that may begin on the pages.
    void beginSelecting(const Ref<ZQSelectionHandler>& handler, UIGestureRecognizer* adjustSelectionGesture);
    bool allowsGesture(const UIGestureRecognizer* recognizer) const;
    void hitSelection(const Ref<ZQSelectionHandler>& handler);
    void clearSelection();

    Passage selectedPassage() const;

    void addTag(ZQTagView* tag, ZQSelectionHandler& handler); // to its page
    void removeTags();
    void updateSelectionTags();
    void checkIfTagWasTouched(const QPointF& point, const UIView* mask); // sets the touched one

private:
    QPointer<UIGestureRecognizer> handleGesture;
};
