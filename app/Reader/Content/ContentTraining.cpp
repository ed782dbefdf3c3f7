/*
 * Follows a reading plan while its book is open: how much of the day's part has been read, how
 * long, and how far the reader may jump. The tracker is created at the first page count and reused
 * at later ones. Turned and drawn pages are converted into weighted element positions, from which
 * the tracker works out the day's share. Those weights arrive only with a full count, so until
 * then progress is reported without weighing. The clock runs between didAppear and the next full
 * save, and timeStartRead tells whether the reader is in front.
 */
#include "app/Reader/Content/ContentTraining.h"

#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Notifications.h"
#include "app/Services/Plans/Celebrations.h"
#include "app/Services/Plans/Notifications.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Plans/ZQTrainingInfo.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/ui/UIApplication.h"

// Passes the tracker's requests on to the reader. It keeps plain references, so it must not
// outlive the ContentTraining that owns it.
class ContentTraining::TrackerDelegate : public ZQReadPlanDelegate {
public:
    explicit TrackerDelegate(ContentTraining& owner) : owner(owner), content(owner.content) {}

    int calculateReadPlanPageIndex(int chapterIndex, int elementIndex) override {
        const Ref<ZQOutline> chapter = content.pages().chapter(chapterIndex);
        // An unknown chapter gives -1 instead of a page.
        return chapter ? content.kernel()->getPageIndexByElementIndex(elementIndex, chapter) : -1;
    }
    void showPayView() override { content.delegate().buyBook(); }
    void readPlanStopTTS() override {
        content.delegate().readTrainingStopTTS();
        owner.reportProgress();
    }
    void showTrainingCelebrate() override {
        const Block celebrate = Celebrations::ofDay(*owner.tracker->training);
        celebrate();
    }
    void showWaiting(const AsyncTask<>& task) override { showLoadingWhile(&content, task); }

private:
    ContentTraining& owner;
    ZQEpubContentViewController& content;
};

// TrackerDelegate copies the content reference out of its owner, so content has to be declared
// before trackerDelegate in the class.
ContentTraining::ContentTraining(ZQEpubContentViewController& content)
    : content(content), trackerDelegate(std::make_unique<TrackerDelegate>(*this)) {}

// Defined here because deleting a TrackerDelegate needs its full type, which exists only in this
// source file.
ContentTraining::~ContentTraining() = default;

// Runs at the start of each full count. An existing tracker just forgets its page indexes, which
// belonged to the old layout, and drops the limit. A new one is made only for an EPUB in a plan
// that has a progress record.
void ContentTraining::initTraining() {
    if (tracker) {
        tracker->startPageIndex = tracker->endPageIndex = -1;
        return content.contentView()->setCalcTrainingLimited(false);
    }
    if (!content.readBook->isReadPlanTraining || !content.epubKernel()) return;
    const auto record =
        ZQReaderPlanManager::sharedReaderPlanManager().getTrainingProgress(content.readBook->bookId);
    if (!record) return;
    tracker = make<ZQTrainingInfo>();
    content.contentView()->setTrainingInfo(tracker.get());
    tracker->setReadPlanProgress(record);
    tracker->setEpubElementData(content.epubKernel()->readPlanWeight());
    tracker->delegate = trackerDelegate.get();
    // Needs the record set above, from which the day's start and target are read.
    setTrainingChapterAndElement();
    // Reached only when the tracker has just been made, so the observers are added once, and their
    // reactions can use the tracker without asking for it.
    observeApplication();
    tracker->clock.isListening = [this] { return content.isPlaying(); };
    // The reader may have appeared before there was a tracker, and didAppear could then only note
    // the time.
    if (timeStartRead) tracker->clock.start();
}

void ContentTraining::observeApplication() {
    const auto observe = [this](const QString& name, const Block& react) {
        NotificationCenter::shared().addObserver(this, name, [this, react](const Notification&) {
            if (content.engineKernel()) react();
        });
    };
    // Leaving for the background uploads the progress and stops the clock. Coming back starts it
    // again, but only if this reader was in front.
    observe(UIApplicationDidEnterBackgroundNotification, [this] { saveTrainingInfo(true, false); });
    observe(UIApplicationWillTerminateNotification, [this] { saveTrainingInfo(false, false); });
    observe(UIApplicationWillEnterForegroundNotification, [this] {
        if (timeStartRead) didAppear();
    });
    observe(ZQClockTimeChangedNotification, [this] {
        tracker->clock.tick();
        saveNowAndThen();
    });
    observe(ReaderReadPlanUpdateNotification, [this] { followRecord(); });
    observe(ReaderTrainingUpdateNotification, [this] { followRecord(); });
}

// The server may begin a new day while the book is open.
void ContentTraining::followRecord() {
    if (!tracker->hasOutdatedStart()) return;
    // The extra reference keeps the record alive while the tracker replaces the one it holds with
    // the same object.
    tracker->setReadPlanProgress(Ref(tracker->training));
    setTrainingChapterAndElement();
    updateTrainingPersent();
    tracker->showUnfinishPage = false;
    const ZQBookPage* page = ZQPageViewProtocol::pageOf(content.currentPageView());
    if (!page || !page->outline) return;
    // Moved to the current page because the message about unfinished pages counts from here.
    content.startPlace = {page->outline->outlineIndex, page->startElementIndex}; // of the day's reading
    if (timeStartRead) showTrainingUnfinishedPage();
}

// Derives where today's reading ends from its start and the daily rate, so it must run again
// whenever either changes.
void ContentTraining::setTrainingChapterAndElement() {
    int chapter = -1, element = -1;
    content.epubKernel()->calcEndElementIndexByReadRate(
        tracker->startChapterIndex, tracker->firstUnreadElement(), tracker->dailyTargetFinishRate,
        tracker->weightElementCount, ZQTrainingInfo::weightImage, chapter, element);
    tracker->setTodayEnd(chapter, element);
    // Without weights the kernel is told to count them too; didCountPages later hands the chapters
    // to the tracker.
    if (tracker->weightElementsCount() == 0) content.epubKernel()->setCalcHtmlWeightedCount(true);
}

void ContentTraining::didCountPages() {
    if (tracker) tracker->setWeightElements(content.kernel()->outlines());
}

void ContentTraining::resetTrainingChapterAndElement(int chapterIndex, int elementIndex) {
    if (!tracker || !content.engineKernel()) return;
    // The new progress goes in first, since today's end is worked out from it and the percentage
    // from both.
    tracker->updateReadProgress(chapterIndex, elementIndex, weightIndex(chapterIndex, elementIndex));
    setTrainingChapterAndElement();
    updateTrainingPersent();
}

void ContentTraining::startTraining() {
    if (!tracker || !content.engineKernel()) return;
    // No limit is set while the pages are still being computed.
    if (!content.kernel()->isComputePages()) content.contentView()->setCalcTrainingLimited(true);
    updateTrainingProgress();
}

// Tells whether jumps are limited, which is not the same as having a tracker.
bool ContentTraining::isStartTraning() const { return content.contentView()->isCalcTrainingLimited(); }

// Returns false if the number lies in no chapter or the limit holds the jump back. The block given
// to the limit repeats the whole attempt, check included.
bool ContentTraining::gotoTrainingPageNum(int number) {
    constexpr int anyElement = -9999; // the tracker then goes by the page
    const auto [chapter, pageIndex] = content.pages().positionOfPage(number);
    const Block tryAgain = [self = QPointer(this), number] {
        if (self) self->gotoTrainingPageNum(number);
    };
    if (!chapter ||
        !content.contentView()->readLimited(chapter->outlineIndex, pageIndex, anyElement, tryAgain))
        return false;
    content.gotoPageNumber(number);
    return true;
}

void ContentTraining::showTrainingUnfinishedPage(int chapterIndex, int elementIndex) {
    if (!tracker || !content.engineKernel() || content.delegate().isPageCoveredByTips()) return;
    if (const auto pages =
            tracker->calcTodayReadTodalPage(content.kernel()->outlines(), chapterIndex, elementIndex))
        ZQHUD::alertWithMessage(
            QString("今天你的任务是读完%1页\n 你还有%2页要读").arg(pages->total).arg(pages->unfinished));
}

void ContentTraining::showTrainingUnfinishedPage() {
    const ReadingPlace& start = content.startPlace;
    showTrainingUnfinishedPage(int(start.chapterIndex), start.elementIndex);
}

int ContentTraining::weightIndex(int chapterIndex, int elementIndex) const {
    return content.epubKernel()->convertIndexToWeightedIndex(content.pages().chapter(chapterIndex),
                                                             elementIndex, ZQTrainingInfo::weightImage);
}

// False as long as nothing can be weighed: the weight of the chapters before is not known yet.
bool ContentTraining::weighRange() {
    if (!tracker || !content.engineKernel() || tracker->weightElementsCount() == 0) return false;
    // Below 0 means not weighed yet. Both ends are converted once and kept, the end only if
    // today's end is known.
    if (tracker->todayStartWeightIndex < 0)
        tracker->setTodayStartWeightIndex(
            weightIndex(tracker->startChapterIndex, tracker->firstUnreadElement()));
    if (tracker->todayEndWeightIndex < 0 && tracker->endChapterIndex >= 0 && tracker->endElementIndex >= 0)
        tracker->setTodayEndWeightIndex(weightIndex(tracker->endChapterIndex, tracker->endElementIndex));
    return true;
}

void ContentTraining::updateTrainingPersent() {
    if (!weighRange()) return;
    const ZQBookPage* page = ZQPageViewProtocol::pageOf(content.currentPageView());
    // A page that is not drawn has no usable element range and is not weighed, but the last known
    // progress is still reported.
    if (page && page->startElementIndex >= 0 && page->endElementIndex >= 0) {
        const int chapter = page->outline->outlineIndex;
        // A page from 100 to 149 gives next = 150, so next - first is its 50 elements. It counts
        // as a picture if it has a single element that weighs more than 1.
        const int first = page->startElementIndex, next = page->endElementIndex + 1;
        const int startWeight = weightIndex(chapter, first), endWeight = weightIndex(chapter, next);
        // A picture alone on its page, as a cover is, counts once it has been turned, or at today's end.
        const bool isPicture = next - first == 1 && endWeight - startWeight > 1;
        // Pairs compare the chapter first: chapter 3, element 10 lies beyond chapter 2, element
        // 500.
        const bool isTodaysEnd =
            std::pair(chapter, next) > std::pair(tracker->endChapterIndex, tracker->endElementIndex);
        tracker->setCurChapterIndex(chapter, next, isPicture && !isTodaysEnd ? startWeight : endWeight);
        // Very short pages count without a wait, as they cannot fill the time a full page needs.
        if (countsAsRead || next - first < ZQTrainingInfo::pageMinElement)
            tracker->updateQuality(chapter, startWeight, endWeight);
    }
    reportProgress();
}

// A page counts as read when the one before it was given its time, even if it is drawn only later.
void ContentTraining::updateTrainingProgress() {
    countsAsRead =
        timeStartRead && qint64(secondsSince1970()) - *timeStartRead >= ZQTrainingInfo::pageTimeInterval;
    updateTrainingPersent();
}

void ContentTraining::didTurnPage() {
    if (!tracker) return;
    if (content.isCurrentEndingPageView()) tracker->enterBookEndPage();
    // Must come before the time is reset below, or the page just left would seem to have had no
    // time at all.
    updateTrainingProgress();
    if (timeStartRead) timeStartRead = qint64(secondsSince1970());
    // Comes last, so the page just left is still credited to the day on which it was read.
    if (tracker->isOfEarlierDay()) tracker->beginDay(); // whoever reads past midnight goes on
}

void ContentTraining::reportProgress() {
    content.delegate().setTodayTrainingRage(tracker->calcTodayShowFinishRate());
}

void ContentTraining::didAppear() {
    // Starts the minute afresh, so the first save between times is due 60 seconds after appearing.
    lastSaved = secondsSince1970();
    timeStartRead = qint64(lastSaved);
    if (tracker) tracker->clock.start();
}

void ContentTraining::didDisappear() {
    // Emptying the time makes a second call do nothing, so the progress is saved and celebrated
    // once for each appearance.
    if (std::exchange(timeStartRead, {})) saveTrainingInfo(true, true);
}

// A crash takes no more than a minute of the day's reading.
void ContentTraining::saveNowAndThen() {
    constexpr double rhythm = 60; // seconds
    const double now = secondsSince1970();
    // The absolute value also covers a clock that was set back: from 1000 to 400 is a distance of
    // 600, so it saves instead of waiting for the old time to return.
    if (!timeStartRead || std::abs(now - lastSaved) < rhythm) return;
    lastSaved = now;
    tracker->saveTraining(false, false);
}

// Stops the clock as well, unlike saveNowAndThen, so reading time resumes only with the next
// didAppear.
void ContentTraining::saveTrainingInfo(bool upload, bool showCelebrate) {
    if (!tracker) return;
    tracker->clock.stop();
    tracker->saveTraining(upload, showCelebrate);
}
