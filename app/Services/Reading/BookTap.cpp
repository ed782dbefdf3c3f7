#include "app/Services/Reading/BookTap.h"

#include "app/Services/Library/Download/ZQDownloadManager.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/PlanRight.h"
#include "app/Services/Reading/ReadingRight.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/network/Reachability.h"

namespace {
struct SentFor {
    QString bookId;
    double time = 0;
} lastWhole; // that was to come in the place of a sample

// A sample of what he owns, or what his plan brings, is of no use to the user.
bool mayComeWhole(const ZQEBook& book) {
    return PlanRight::bringsWhole(book) ||
           (ZQShelfInterface::isTrialOfOwnBook(book) && Reachability::shared().isReachable());
}

// When the whole book hasn't come, the next tap opens the sample, and the one after that tries again.
bool opensSampleMeanwhile(const ZQEBook& book) {
    return lastWhole.bookId == book.bookId && lastWhole.time >= book.lastReadTime &&
           ZQShelfInterface::isReadableSample(book);
}
}

BookTap tapOn(const ZQEBook& row) {
    const bool wantsWhole = mayComeWhole(row);
    const auto download = ZQDownloadManager::defaultManager().getDownloadHandlerWithEBook(row);
    if (download && !(wantsWhole && download->downloadBook->isTrial())) return BookTap::Pauses;

    const bool isHere =
        row.downloadState == ZQEBook::Downloaded || row.downloadState == ZQEBook::NotDownloaded;
    const bool isRightKnown = isHere || !row.holding().needsMembership; // else the server knows it
    if (isRightKnown && !ReadingRight::mayRead(row)) return BookTap::Offers;
    if (wantsWhole && !opensSampleMeanwhile(row)) return BookTap::Fetches;
    return isHere ? BookTap::Opens : BookTap::Fetches;
}

bool mustComeFirst(const ZQEBook& row) {
    const BookTap tap = tapOn(row);
    return tap == BookTap::Fetches || tap == BookTap::Pauses;
}

void fetchBook(const Ref<ZQEBook>& row) {
    if (!mayComeWhole(*row)) return void(ZQShelfInterface::downloadBookWithEbook(row));
    lastWhole = {row->bookId, serversTime()};
    ZQHUD::alertWithMessage("《" + row->name + "》下载中...");
    ZQShelfInterface::downloadAsBought(row);
}

void fetchOrPause(const Ref<ZQEBook>& row) {
    if (tapOn(*row) != BookTap::Pauses) return fetchBook(row);
    ZQDownloadManager::defaultManager().getDownloadHandlerWithEBook(*row)->pauseDownloadWithEBook(*row);
}
