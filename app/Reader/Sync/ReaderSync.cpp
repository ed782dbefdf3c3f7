/*
 * Keeps the place and the marks of one open book in step with the cloud. Opening and coming back
 * lead to a download, leaving and closing to an upload, both only while maySync() agrees. A place
 * from the cloud is held in cloudReadProgress until the reader is free, then offered, and cleared
 * once it is answered or found not worth a question. What is still to be sent is flagged in the
 * manager, so a place that could not go now goes with a later call. keptPlace is the measure of
 * whether anything was read at all.
 */
#include "app/Reader/Sync/ReaderSync.h"

#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Media/ZQReaderNetworkUtility.h"
#include "app/Reader/Training/ReaderTraining.h"
#include "app/Services/OpenBooks/Marks/ZQSyncManager.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "app/ZQ50API/Reading/CloudSync.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Store/Records/ZQClick.h"
#include "platform/core/DateFormat.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/core/network/Reachability.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/input/ByHand.h"

namespace {
// Limits how often marks are exchanged again when the cloud proves to be ahead after an upload.
constexpr int mostRounds = 3;

ZQSyncManager& manager() { return ZQSyncManager::sharedManager(); }

void recordSynchronization() {
    const QString userId = UserInfo::sharedInstance().userId;
    if (!userId.isEmpty()) addReaderClick("synchronization", {{"userId", userId}});
}
}

ReaderSync::ReaderSync(ZQEpubContentViewController& content, ReaderTraining& training)
    : content(content), training(training), book(content.readBook) {
    // Going away sends and coming back asks. Both signals about the network only make up for a
    // question that is still unanswered.
    connect(absence.get(), &Absence::hasBegun, this, &ReaderSync::send);
    connect(absence.get(), &Absence::hasEnded, this, &ReaderSync::ask);
    connect(&Reachability::shared(), &Reachability::changed, this, &ReaderSync::makeUpForAsking);
    NotificationCenter::shared().addObserver(this, NetworkDidReturnNotification,
                                             [this](const Notification&) { makeUpForAsking(); });
}

// Whose the book is may not be known before it has been read.
bool ReaderSync::keepsPlace() const { return !content.openBookFailed() && ZQSyncManager::isOfCloud(*book); }

bool ReaderSync::takesPart() const { return !content.openBookFailed() && manager().canSyncForBook(*book); }

// With permission for Wi-Fi only, the user's consent to mobile data stands in. It is kept in this
// object, so it ends with it unless the answer was a lasting one.
bool ReaderSync::maySync() const {
    const ZQSyncManager::Permission permission = manager().canAutoSync();
    return takesPart() && (permission == ZQSyncManager::Allowed ||
                           (permission == ZQSyncManager::OnlyInWifi && isSyncUse3GConfirmAlertConfirmed));
}

void ReaderSync::didOpenBook() {
    // Place and finished state at opening are the baseline: keepPlace() takes only a departure
    // from them for reading.
    keptPlace = content.startPlace;
    keptFinished = book->readingFinished();
    ask();
    if (maySync()) return;
    const bool mayAsk = takesPart() && !ZQGlobal::doNotShowSyncUse3GConfirmAlert();
    // Asked only if the Wi-Fi rule is what holds the sync back and the user has not silenced the
    // question.
    if (mayAsk && manager().canAutoSync() == ZQSyncManager::OnlyInWifi) askForMobileData();
}

// The application may end without leaving the book.
void ReaderSync::didTurnPage() {
    absence->noteTouches();
    // A page that is only looked up, or the one already kept, is no progress. Otherwise the flag
    // is set here without an upload, to be sent later.
    if (!keepsPlace() || placeBeforeLook() || content.isAt(keptPlace)) return;
    if (!manager().isReadProgressUnsent(book->bookId)) manager().setReadProgressUnsent(book->bookId, true);
}

// Whoever has fallen asleep over it goes on from there, maybe on another device.
void ReaderSync::voiceHasEnded() {
    absence->noteTouches();
    // The voice may have turned pages since the absence began, so the place is sent again. If
    // somebody is there, a waiting cloud place gets its chance now.
    absence->isOn() ? send() : void(offerCloudReadProgress());
}

// Only the alert goes; cloudReadProgress stays, so the same place can be offered again.
void ReaderSync::willDisappear() { withdraw(std::exchange(cloudReadProgressAlert, nullptr)); }

void ReaderSync::didCloseBook() {
    // The names are fetched before isClosed is set, because chapterNames() gives a cancelled task
    // from then on.
    const auto names = [known = chapterNames()] { return known; };
    isClosed = true;
    withdraw(std::exchange(syncUse3GConfirmAlert, nullptr));
    withdraw(std::exchange(cloudReadProgressAlert, nullptr));
    const ByHand byHand(false);
    keepPlace(nullptr); // it opens again at the page in sight
    if (maySync()) manager().sendBookMarks(book->bookId, names);
}

// A mere look at a book sends nothing: the cloud may have the place where another device has read.
void ReaderSync::keepPlace(const Ref<ZQBookMark>& origin) {
    if (!keepsPlace()) return;
    // A change of place or of the finished state is flagged first. If syncing is not allowed now,
    // the flag remains and a later call sends it.
    if (!isKept(origin) || book->readingFinished() != keptFinished) {
        placeIsKept(origin ? origin : content.curReadBookmark());
        manager().setReadProgressUnsent(book->bookId, true);
    }
    const bool isOnlyOpened = content.isAt({}); // which is no place yet
    // An empty cloud gets the place even if nothing was read on. While the book stands at its very
    // beginning isCloudEmpty is left set, since the exchange is then not reached.
    if (!isOnlyOpened && std::exchange(isCloudEmpty, false))
        manager().setReadProgressUnsent(book->bookId, true);
    if (!maySync() || !manager().isReadProgressUnsent(book->bookId)) return;
    manager().uploadReadProgress(book, origin);
    recordSynchronization();
}

bool ReaderSync::isKept(const Ref<ZQBookMark>& origin) const {
    if (!origin) return content.isAt(keptPlace);
    // A look may have started at a place the user has already answered about. That place counts as
    // kept too, or returning from the look would send it over the answer.
    return ReadingPlace::of(*origin) == keptPlace || ReadingPlace::of(*origin) == answeredFrom;
}

void ReaderSync::placeIsKept(const Ref<ZQBookMark>& place) {
    // Without a bookmark for the page in sight the former place stays, but the finished state is
    // still brought up to date.
    if (place) keptPlace = ReadingPlace::of(*place);
    keptFinished = book->readingFinished();
}

// The user may have read on another device meanwhile, or have gone to find a Wi-Fi.
void ReaderSync::ask() {
    if (isClosed) return;
    // Remembers a question that could not be put, so that makeUpForAsking() repeats it when the
    // network changes.
    isUnanswered = !maySync();
    if (isUnanswered) return;
    // Syncing is allowed by now, so the question about mobile data has no more point.
    withdraw(std::exchange(syncUse3GConfirmAlert, nullptr));
    download();
}

void ReaderSync::makeUpForAsking() {
    if (isUnanswered) ask();
}

// Whoever leaves a book open may go on reading on another device. With the window it may be closed, and opens
// again at the page in sight.
void ReaderSync::send() {
    if (isClosed) return;
    const ByHand byHand(false);
    const bool isInWindow =
        UIApplication::sharedApplication().applicationState() != UIApplication::Background;
    keepPlace(isInWindow ? placeBeforeLook() : nullptr);
    // The marks go up without a download first; uploadMarks() fetches those of the cloud only if
    // it is ahead.
    if (maySync()) uploadMarks(1);
}

void ReaderSync::download() {
    const ByHand byHand(false); // the marks here are good without those of the cloud
    manager()
        .downloadReadProgress(book->bookId)
        .then(this,
              [this](const QVariantMap& progress) {
                  isCloudEmpty = progress.isEmpty();
                  // While the alert is open its buttons still read cloudReadProgress, so a newer
                  // answer must not replace it under them.
                  if (!cloudReadProgressAlert) cloudReadProgress = progress;
                  offerCloudReadProgress();
              })
        .continueWithError(this, [this](const AsyncTask<>&) { isUnanswered = true; });
    exchangeMarks(1);
    recordSynchronization();
}

void ReaderSync::exchangeMarks(int round) {
    // The names are asked for later, when this object may be gone; the guarded pointer then yields
    // a cancelled task.
    const auto names = [self = QPointer(this)] {
        return self ? self->chapterNames() : ZQSyncManager::NamesTask::cancelled();
    };
    manager().downloadBookMarks(book->bookId, names).then(this, [this, round](Nothing) {
        // The book may have been closed during the download, and then neither its pages nor its
        // marks are touched from here.
        if (isClosed) return;
        emit didReceiveMarks();
        content.refreshAllLoadedPagesBookMarks();
        uploadMarks(round);
    });
}

void ReaderSync::uploadMarks(int round) {
    manager().uploadBookMarks(book->bookId).continueWith(this, [this, round](const AsyncTask<>& upload) {
        const bool isBehind = upload.takeError().code == ZQ50API::cloudHasNewerMarks;
        // Being behind leads to a download and another upload. Starting with round 1, the uploads
        // are numbered 1, 2 and 3; after the third the test fails and it rests until the next
        // occasion.
        if (isBehind && round < mostRounds && !isClosed) exchangeMarks(round + 1);
    });
}

ZQSyncManager::NamesTask ReaderSync::chapterNames() const {
    if (isClosed || !content.kernel()) return ZQSyncManager::NamesTask::cancelled();
    return ZQSyncManager::NamesTask::withValue(ZQSyncManager::chapterNamesIn(*content.kernel()));
}

void ReaderSync::askForMobileData() {
    const auto answered = [this](bool isAllowed, bool isLasting) {
        answerMobileDataAlert(isAllowed, isLasting);
    };
    syncUse3GConfirmAlert = ::askForMobileData(this, "是否使用移动流量同步数据", answered).get();
}

void ReaderSync::answerMobileDataAlert(bool isAllowed, bool isLasting) {
    syncUse3GConfirmAlert = nullptr;
    isSyncUse3GConfirmAlertConfirmed = isAllowed;
    if (isLasting) {
        ZQGlobal::setDoNotShowSyncUse3GConfirmAlert(true);
        // A lasting yes lifts the Wi-Fi rule, a lasting no sets it; either way the question is not
        // put again.
        ZQGlobal::setIsOnlySyncInWifi(!isAllowed);
    }
    if (!isAllowed) return;
    download();
    addReaderClick("mobileFlowSyn");
}

bool ReaderSync::canShowCloudReadProgressAlert() const {
    if (isClosed || cloudReadProgress.isEmpty() || cloudReadProgressAlert) return false;
    // Places are compared and shown as page numbers, so the offer waits until the pages are
    // computed.
    return !content.kernel()->isComputePages() && isReaderFree() && training.allowsCloudProgressAlert();
}

bool ReaderSync::offerCloudReadProgress() {
    if (!canShowCloudReadProgressAlert()) return false;
    if (showCloudReadProgressAlert()) return true;
    // The place could be offered but needs no question, so it is used up here and the training
    // page gets its turn.
    cloudReadProgressIsKnown();
    content.training.showTrainingUnfinishedPage();
    return false;
}

void ReaderSync::cloudReadProgressIsKnown() {
    const double time = cloudReadProgress["clientOperateTime"].toDouble();
    // The later of the two times wins, so an old place from the cloud cannot set the book's time
    // back.
    book->setReadProgressOpTime(std::max(time, book->readProgressOpTime()));
    cloudReadProgress.clear();
}

ReadingPlace ReaderSync::cloudPlace() const {
    return {cloudReadProgress["chaptersIndex"].toInt(),
            cloudReadProgress["characterIndex"].toInt(),
            {},
            cloudReadProgress["shareAbove"].toDouble()};
}

bool ReaderSync::showCloudReadProgressAlert() {
    const int page = content.pageNumForPlace(cloudPlace());
    // The page in sight may not be placed yet.
    const Ref<ZQBookMark> place = content.curReadBookmark();
    const int shownPage = place ? content.pageNumForBookmark(*place) : 1;
    const int keptPage = content.pageNumForPlace(keptPlace);
    // Pages count from 1 here. A place outside the book, on the page in sight or on the page last
    // kept offers nothing new.
    if (page < 1 || page > content.pageCount() || page == shownPage || page == keptPage) return false;
    if (!manager().isUnseen(cloudReadProgress, *book) || training.wasReadBeforePlan(cloudPlace()))
        return false;

    const auto time = QDateTime::fromSecsSinceEpoch(cloudReadProgress["clientOperateTime"].toLongLong());
    const QString date = DateFormat::text(time, "yyyy年M月d日 HH:mm分");
    const QString message = QString("您在当前设备阅读进度是%1页，您云端阅读进度是%2阅读到的第%3页。")
                                .arg(QString::number(shownPage), date, QString::number(page));
    const auto finish = [this](bool isFurtherHere) {
        // Clears cloudReadProgress, so whatever needs the cloud's place must run before finish().
        cloudReadProgressIsKnown();
        cloudReadProgressAlert = nullptr;
        if (const Ref<ZQBookMark> origin = placeBeforeLook()) answeredFrom = ReadingPlace::of(*origin);
        manager().setReadProgressUnsent(book->bookId, isFurtherHere);
    };
    // The cloud keeps its place until the book is read on, unless it was read further here already.
    const auto stay = [=, this] {
        const Ref<ZQBookMark> origin = placeBeforeLook();
        // Must be worked out before placeIsKept() moves the baseline, or the reading done here
        // would no longer show.
        const bool wasReadHere = !isKept(origin) || manager().isReadProgressUnsent(book->bookId);
        const int readPage = origin ? content.pageNumForBookmark(*origin) : shownPage;
        placeIsKept(content.curReadBookmark());
        // With the cloud at page 40 and reading here up to 52, the place is flagged to be sent. At
        // page 30 the flag is cleared, and the cloud keeps 40 until the book is read on.
        finish(wasReadHere && readPage > page);
    };
    const auto follow = [=, this] {
        // Goes first because it still reads the place that finish() clears.
        gotoCloudPosition();
        finish(false);
    };
    cloudReadProgressAlert =
        askInAlert(this, "是否同步云端进度继续阅读?", message, {{"取消", stay}, {"确认", follow}}).get();
    return true;
}

void ReaderSync::gotoCloudPosition() {
    const int page = content.pageNumForPlace(cloudPlace());
    if (page < 1) return;
    // The page number counts from 1, but this call takes an index from 0, so page 12 is passed as
    // 11.
    content.gotoPageNumber(page - 1);
    // The cloud's place becomes the new baseline, so arriving there does not count as reading.
    content.startPlace = keptPlace = cloudPlace();
    // If the training offers a jump of its own, its unfinished page is not shown as well and the
    // click is not recorded.
    if (training.offerJumpFromCloudPage(page)) return;
    content.training.showTrainingUnfinishedPage();
    ZQDatabaseManager::addZQClickWithClickDict(
        {{"action", "isSynCloudProgress"}, {"operatTime", QString::number(secondsSince1970(), 'f')}});
}

#include "moc_ReaderSync.cpp"
