#include "app/Reader/Selection/ContentSelection.h"

#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIApplication.h"

ContentSelection::ContentSelection(ZQEpubContentViewController& content)
    : menu(content), gestures(content, menu), content(content) {
    popover.didTapNote = [this](const Ref<ZQBookMark>& note) { menu.editNote(note); };
}

void ContentSelection::install() {
    gestures.install();
    NotificationCenter::shared().addObserver(this, UIApplicationDidEnterBackgroundNotification,
                                             [this](const Notification&) { menu.hide(); });
}

void ContentSelection::watchNotes(ZQPageView& view) {
    connect(view.selectionMaskView.get(), &SelectionMaskView::noteButtonClicked, this,
            [this](NoteButton* icon) {
                dismissAll();
                popover.showNote(icon->note,
                                 icon->superview()->convertPointToView(icon->center(), content.view()),
                                 content.view());
            });
}

void ContentSelection::dismissAll() {
    menu.hide();
    clearSelection();
    popover.dismiss();
}
