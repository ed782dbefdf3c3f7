/*
 * Adds a ring, a column of buttons and several questions to the reader when the book belongs to a
 * plan. offerJump() and offerJumpFromCloudPage() test whether content.startPlace lies outside
 * today's range and, if so, lead to one question; its answer moves either the reader to the plan
 * or the plan to the reader. Stopping the training, from the button or at the plan's end, goes
 * through stopTraining(), which also closes the reader. The tracker can be null at any time, so it
 * is asked for anew and checked.
 */
#include "app/Reader/Training/ReaderTraining.h"

#include "app/Reader/Actions/ReaderActions.h"
#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Training/ZQCircleProgressView.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Plans/ZQTrainingInfo.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "app/ZQ50UI/Popup/Asking.h"

ReaderTraining::ReaderTraining(ZQBaseReaderViewController& reader, ZQEpubContentViewController& content,
                               ReaderControls& controls, ReaderActions& actions)
    : reader(reader), content(content), controls(controls), actions(actions) {
    // For other books the ring and the column stay null.
    if (!content.readBook->isReadPlanTraining) return;
    addRing();
    addMoreOptions();
    // Showing the controls replays the ring but leaves the column hidden until
    // moreOptionsBtnClicked(); hiding them takes the column away too.
    connect(&controls, &ReaderControls::hiddenChanged, this, [this](bool hidden) {
        hidden ? topMoreOptionsView->setAlpha(0) : readPlanProgressView->replay();
    });
}

// Defined here, where ZQCircleProgressView is complete; the header only declares it.
ReaderTraining::~ReaderTraining() = default;

ZQTrainingInfo* ReaderTraining::tracker() const { return content.training.trainingInfo(); }

// The bars are made before the tracker, so the record is asked.
bool ReaderTraining::hasFullAuthority(const ZQEpubContentViewController& content) {
    const ZQReadBook& book = *content.readBook;
    if (!book.isReadPlanTraining || !content.epubKernel()) return true;
    const auto record = ZQReaderPlanManager::sharedReaderPlanManager().getTrainingProgress(book.bookId);
    // A book without a record is treated as the user's own.
    return !record || record->hasFullAuthority;
}

void ReaderTraining::addRing() {
    // The ring sits 30 higher when the button for downloading fonts is there.
    const double top = controls.contentView->height() - (controls.downloadFontTipBtn ? 200 : 170);
    const auto ring = readPlanProgressView = make<ZQCircleProgressView>(QRectF(20, top, 54, 54));
    ring->arcBgColor = {36, 36, 36};
    ring->arcStartColor = {254, 154, 105};
    ring->fontColor = ring->arcEndColor = {254, 96, 95};
    ring->arcBorder = 4.5;
    ring->fontSize = 13.5;
    ring->accessibilityLabel = "今日进度";
    ring->setAutoresizingMask(UIView::FlexibleTopMargin);
    controls.addFloating(ring);
    // The first call builds the ring's layer from the colours and widths set above, so it must
    // come after them.
    ring->setPercent(0);
}

void ReaderTraining::addMoreOptions() {
    constexpr double side = 33;
    const QPointF origin(controls.contentView->width() - 50, controls.topToolBar->frame().bottom() + 10);
    topMoreOptionsView = make<UIView>(QRectF(origin, QSizeF(side, 73)));
    const auto addButton = [this](const QString& image, const QString& label, double y, const Block& action) {
        const auto button = make<UIButton>();
        button->setFrame({0, y, side, side});
        button->setImage(UIImage::imageNamed(image));
        button->accessibilityLabel = label;
        button->addTarget(this, action, UIControl::TouchUpInside);
        topMoreOptionsView->addSubview(button);
    };
    addButton("reader_top_more_share", "分享", 0, [this] { actions.shareBtnClicked(); });
    addButton("reader_top_stop_training", "终止阅读", 43, [this] { stopTrainingBtnClicked(); });
    topMoreOptionsView->setAutoresizingMask(UIView::FlexibleLeftMargin);
    topMoreOptionsView->setAlpha(0);
    controls.contentView->addSubview(topMoreOptionsView);
}

void ReaderTraining::setTodayTrainingRage(float share) {
    if (readPlanProgressView) readPlanProgressView->setPercent(share);
}

void ReaderTraining::moreOptionsBtnClicked() {
    // Any visible alpha counts as shown, so a second touch hides the column again.
    UIView::animate(0.3, [this] { topMoreOptionsView->setAlpha(topMoreOptionsView->alpha() > 0 ? 0 : 1); });
}

void ReaderTraining::jumpTodayTraining() {
    if (!tracker()) return content.gotoProgress(0);
    // The start moves along with the jump, so a later beganOutsidePlan() judges by the new place.
    content.startPlace = {tracker()->startChapterIndex, tracker()->startElementIndex};
    tracker()->resetTodayEndWeightIndex();
    content.gotoPlace(content.startPlace);
}

bool ReaderTraining::beganOutsidePlan() const {
    // False without a tracker and once the range has been read, so then no question comes.
    const ReadingPlace& start = content.startPlace;
    return tracker() && !tracker()->isRangeRead() &&
           !tracker()->isElementInPlan(int(start.chapterIndex), start.elementIndex, false);
}

// To its end, to which it has not been read for the plan: that would end a short book's training at once.
bool ReaderTraining::wasReadBeforePlan(const ReadingPlace& place) const {
    // Only a place on the last page passes. In a book of 200 pages, page 200 with the plan's
    // furthest reading on page 40 gives true; with that on page 200 too it gives false.
    if (!tracker() || content.pageNumForPlace(place) < content.pageCount()) return false;
    const auto [chapter, element] = tracker()->training->furthest();
    // The element before the furthest one is looked up, but none below 0.
    return content.pageNumForPlace({chapter, std::max(0, int(element) - 1)}) < content.pageCount();
}

bool ReaderTraining::offerJump() {
    // Page numbers are not settled while pages are being computed, and the tests and the question
    // use them.
    if (content.kernel()->isComputePages()) return false;
    if (!beganOutsidePlan()) {
        // Someone who chose to follow the cloud's place is not sent back to today's start.
        if (hasFollowedCloud || !wasReadBeforePlan(content.startPlace)) return false;
        jumpTodayTraining();
        content.training.showTrainingUnfinishedPage();
        return true;
    }
    // Off screen no question is shown, yet the answer is still true: the start does lie outside
    // the range.
    if (reader.isOnScreen()) showTrainingJumpAlert(content.pageNumForPlace(content.startPlace));
    return true;
}

bool ReaderTraining::allowsCloudProgressAlert() const {
    return !tracker() || (content.training.isStartTraning() && !hasOfferedJump);
}

bool ReaderTraining::offerJumpFromCloudPage(int page) {
    // Set before the test, so it also holds for a page inside the range and keeps offerJump() from
    // leaving it.
    hasFollowedCloud = true;
    if (tracker()) tracker()->showUnfinishPage = false;
    // The test reads content.startPlace; the page given here only appears in the question.
    if (!beganOutsidePlan()) return false;
    showTrainingJumpAlert(page);
    return true;
}

void ReaderTraining::showTrainingJumpAlert(int page) {
    // The flag is set only if progress can be updated, so a call refused for that reason does not
    // use up the one question. Both callers have passed beganOutsidePlan(), hence the tracker
    // exists.
    if (!tracker()->isCanUpdateReadProgress() || std::exchange(hasOfferedJump, true)) return;
    ask(
        "是否跳转至今日计划开始页",
        QString("您当前阅读进度是第%1页，不在今日计划范围之内，留在本页将更新今日计划从当前页开始").arg(page),
        [this] { answerJumpAlert(false); }, [this] { answerJumpAlert(true); });
}

// Agreeing moves the reader to today's start; declining makes the current place the start of
// today's plan. Both then go on to the same page.
void ReaderTraining::answerJumpAlert(bool jumps) {
    const ReadingPlace& start = content.startPlace;
    if (jumps)
        jumpTodayTraining();
    else
        content.training.resetTrainingChapterAndElement(int(start.chapterIndex), start.elementIndex);
    content.training.showTrainingUnfinishedPage();
}

void ReaderTraining::stopTrainingBtnClicked() {
    controls.setHidden(true, true);
    ask("是否终止阅读?", "终止阅读后，该本书将在读书计划中被置为已完成", {}, [this] { stopTraining(); });
}

bool ReaderTraining::trainingEndTerminateAlert() {
    // Asks only when the whole plan is read but the training has not ended; a rate of 0.99 is not
    // enough.
    if (!tracker() || tracker()->totalFinishRate < 1 || tracker()->trainingEnd()) return false;
    // Either answer closes the reader; only agreeing stops the training as well.
    ask(
        {}, "您已完成本书的读书计划，是否终止阅读?", [this] { reader.close(); }, [this] { stopTraining(); });
    return true;
}

void ReaderTraining::leaveQuietly() {
    if (tracker()) tracker()->showTodayCelebrate = tracker()->showTerminateAlert = false;
}

void ReaderTraining::ask(const QString& title, const QString& message, const Block& declined,
                         const Block& agreed) {
    // The pointer does not own the alert and turns null when that is destroyed; a later question
    // replaces it.
    shownAlert = askInAlert(this, title, message, {{"取消", declined}, {"确定", agreed}}).get();
}

void ReaderTraining::withdrawAlert() { withdraw(shownAlert); }

void ReaderTraining::stopTraining() {
    // The training is stopped before the reader closes, which happens without a tracker too.
    if (tracker()) tracker()->stopTrainning();
    reader.close();
}
