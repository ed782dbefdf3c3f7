#include "app/Reader/Training/ReaderTraining.h"

#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Shell/ZQReaderViewController.h"
#include "app/Reader/Training/ZQCircleProgressView.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Plans/ZQTrainingInfo.h"
#include "app/ZQ50UI/Popup/Asking.h"

ReaderTraining::ReaderTraining(ZQReaderViewController& reader) : reader(reader) {}

ReaderTraining::~ReaderTraining() = default;

ZQTrainingInfo* ReaderTraining::tracker() const {
    return reader.contentViewController ? reader.contentViewController->training.trainingInfo() : nullptr;
}

// The bars are made before the tracker, so the record is asked.
bool ReaderTraining::hasFullAuthority() const {
    if (!reader.book->isReadPlanTraining || !reader.contentViewController->epubKernel()) return true;
    const auto record =
        ZQReaderPlanManager::sharedReaderPlanManager().getTrainingProgress(reader.book->bookId);
    return !record || record->hasFullAuthority;
}

void ReaderTraining::initReadPlanProgressView() {
    if (!reader.book->isReadPlanTraining) return;
    addRing();
    addMoreOptions();
    connect(reader.controls.get(), &ReaderControls::hiddenChanged, this, [this](bool hidden) {
        hidden ? topMoreOptionsView->setAlpha(0) : readPlanProgressView->replay();
    });
}

void ReaderTraining::addRing() {
    const double top = reader.contentView->height() - (reader.controls->downloadFontTipBtn ? 200 : 170);
    const auto ring = readPlanProgressView = make<ZQCircleProgressView>(QRectF(20, top, 54, 54));
    ring->arcBgColor = {36, 36, 36};
    ring->arcStartColor = {254, 154, 105};
    ring->fontColor = ring->arcEndColor = {254, 96, 95};
    ring->arcBorder = 4.5;
    ring->fontSize = 13.5;
    ring->accessibilityLabel = "今日进度";
    ring->setAutoresizingMask(UIView::FlexibleTopMargin);
    reader.controls->addFloating(ring);
    ring->setPercent(0);
}

void ReaderTraining::addMoreOptions() {
    constexpr double side = 33;
    const QPointF origin(reader.contentView->width() - 50,
                         reader.controls->topToolBar->frame().bottom() + 10);
    topMoreOptionsView = make<UIView>(QRectF(origin, QSizeF(side, 73)));
    const auto addButton = [this](const QString& image, const QString& label, double y, const Block& action) {
        const auto button = make<UIButton>();
        button->setFrame({0, y, side, side});
        button->setImage(UIImage::imageNamed(image));
        button->accessibilityLabel = label;
        button->addTarget(this, action, UIControl::TouchUpInside);
        topMoreOptionsView->addSubview(button);
    };
    addButton("reader_top_more_share", "分享", 0, [this] { reader.actions.shareBtnClicked(); });
    addButton("reader_top_stop_training", "终止阅读", 43, [this] { stopTrainingBtnClicked(); });
    topMoreOptionsView->setAutoresizingMask(UIView::FlexibleLeftMargin);
    topMoreOptionsView->setAlpha(0);
    reader.contentView->addSubview(topMoreOptionsView);
}

void ReaderTraining::setTodayTrainingRage(float share) {
    if (readPlanProgressView) readPlanProgressView->setPercent(share);
}

void ReaderTraining::moreOptionsBtnClicked() {
    UIView::animate(0.3, [this] { topMoreOptionsView->setAlpha(topMoreOptionsView->alpha() > 0 ? 0 : 1); });
}

void ReaderTraining::jumpTodayTraining() {
    if (!tracker()) return reader.contentViewController->gotoProgress(0);
    reader.startReadChapterIndex = tracker()->startChapterIndex;
    reader.startReadElementIndex = tracker()->startElementIndex;
    tracker()->resetTodayEndWeightIndex();
    reader.contentViewController->gotoPlace({reader.startReadChapterIndex, reader.startReadElementIndex});
}

bool ReaderTraining::beganOutsidePlan() const {
    return tracker() &&
           !tracker()->isElementInPlan(reader.startReadChapterIndex, reader.startReadElementIndex, false);
}

bool ReaderTraining::offerJump() {
    const ZQEpubContentViewController& content = *reader.contentViewController;
    if (content.kernel()->isComputePages() || reader.sync.isOfferingCloudProgress() || !beganOutsidePlan())
        return false;
    if (reader.isOnScreen())
        showTrainingJumpAlert(
            content.pageNumWithChapterIndex(reader.startReadChapterIndex, reader.startReadElementIndex));
    return true;
}

bool ReaderTraining::allowsCloudProgressAlert() const {
    return !tracker() || (reader.contentViewController->training.isStartTraning() && !hasOfferedJump);
}

bool ReaderTraining::offerJumpFromCloudPage(int page) {
    if (tracker()) tracker()->showUnfinishPage = false;
    if (!beganOutsidePlan()) return false;
    showTrainingJumpAlert(page);
    return true;
}

void ReaderTraining::showTrainingJumpAlert(int page) {
    if (!tracker()->isCanUpdateReadProgress() || std::exchange(hasOfferedJump, true)) return;
    ask(
        "是否跳转至今日计划开始页",
        QString("您当前阅读进度是第%1页，不在今日计划范围之内，留在本页将更新今日计划从当前页开始").arg(page),
        [this] { answerJumpAlert(false); }, [this] { answerJumpAlert(true); });
}

void ReaderTraining::answerJumpAlert(bool jumps) {
    ContentTraining& training = reader.contentViewController->training;
    if (jumps)
        jumpTodayTraining();
    else
        training.resetTrainingChapterAndElement(reader.startReadChapterIndex, reader.startReadElementIndex);
    training.showTrainingUnfinishedPage(reader.startReadChapterIndex, reader.startReadElementIndex);
}

void ReaderTraining::stopTrainingBtnClicked() {
    reader.controls->setHidden(true, true);
    ask("是否终止阅读?", "终止阅读后，该本书将在读书计划中被置为已完成", {}, [this] { stopTraining(); });
}

bool ReaderTraining::trainingEndTerminateAlert() {
    if (!tracker() || tracker()->totalFinishRate < 1 || tracker()->trainingEnd()) return false;
    ask(
        {}, "您已完成本书的读书计划，是否终止阅读?", [this] { reader.close(); }, [this] { stopTraining(); });
    return true;
}

void ReaderTraining::leaveQuietly() {
    if (tracker()) tracker()->showTodayCelebrate = tracker()->showTerminateAlert = false;
}

void ReaderTraining::ask(const QString& title, const QString& message, const Block& declined,
                         const Block& agreed) {
    shownAlert = askInAlert(this, title, message, {{"取消", declined}, {"确定", agreed}}).get();
}

void ReaderTraining::withdrawAlert() { withdraw(shownAlert); }

void ReaderTraining::stopTraining() {
    if (tracker()) tracker()->stopTrainning();
    reader.close();
}
