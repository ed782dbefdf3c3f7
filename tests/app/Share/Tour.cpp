/*
 * Draws the share pop-up, the Weibo page and the share card for the picture tour, first with a
 * passage from the reader and then with a note.
 */
#include "tests/app/support/Tour.h"

#include "app/Reader/Shell/ZQReaderViewController.h"
#include "app/Shared/Sharing/Card/ZQKXShareView.h"
#include "app/Shared/Sharing/Weibo/ShareToSinaViewController.h"
#include "tests/app/Share/Sharer.h"

TOUR_STOP_F(Sharer, SharePopupController) {
    shareAPassageInTheReader();
    draw();
    tap("分享到新浪微博");
    tap(top<ShareToSinaViewController>().coverView);
    draw("passage");
    tap({187, 100});
    goBack();
    const Ref<ShareInfo> note = record(ContentKind::Note);
    // With this text set, the long picture also shows the reader's own note.
    note->routeInfo->noteRealize = "开卷这二十个字，读完全书再回头看，才知道句句是实话。";
    offer(note);
    tap("分享到新浪微博");
    draw("weibo");
    tap(top<ShareToSinaViewController>().coverView);
    draw("long-picture");
}

TOUR_STOP_F(Sharer, ZQKXShareView) {
    // The gray goes on the view around the card, so that the card's edges stand out.
    showCard(record(ContentKind::Book)).superview()->setBackgroundColor(Qt::gray);
}
