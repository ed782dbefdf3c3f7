/*
 * Draws the head of a plan's page: the progress ring, the texts with the day stepper, and the
 * picture behind them. The chosen day is held as a number of days from today, and showDay is the
 * one place that changes it, keeps it within the plan and sets the label and both arrows. Setting
 * a plan or a date goes through it silently, while a tap on an arrow also emits dayStepped. The
 * backdrop is independent of the header apart from sharing its picture height.
 */
#include "app/ReadingPlan/Detail/PlanDetailHeaderView.h"

#include "app/ReadingPlan/Choosing/PlanPage.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "app/ZQFramework/Category/UIImage/Effects.h"
#include "app/ZQFramework/Store/Records/PercentRead.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/core/Now.h"
#include "platform/ui/UIScreen.h"

REGISTER_CLASS(PlanDetailProgressView)
REGISTER_CLASS(PlanDetailHeaderView)
REGISTER_CLASS(PlanDetailBackdrop)

void PlanDetailProgressView::awakeFromNib() {
    constexpr double side = 103, lineWidth = 2.5;
    progressLayer = make<ProgressArc>(PlanPage::accent, lineWidth);
    for (const Ref<ProgressArc>& arc :
         {make<ProgressArc>(QColor(181, 181, 181, 153), lineWidth), progressLayer}) {
        // The radius leaves room for half the line: 50.25 plus 1.25 is 51.5, half the side, so the
        // stroke isn't cut off at the edge. The grey circle is added first and lies under the
        // coloured arc.
        arc->setCircle({side / 2, side / 2}, (side - lineWidth) / 2);
        layer()->addSublayer(arc);
    }
}

void PlanDetailProgressView::setPlanDetailModel(const PlanDetail& plan) {
    // Needs the arc made in awakeFromNib. The rate is clamped because the arc's end is a share of
    // the circle.
    progressLayer->setStrokeEnd(std::clamp(plan.finishReadRate, 0.0, 1.0));
    progressLabel->setAttributedText(ZQAttributedStringWithFont(
        QString::number(percentRead(plan.finishReadRate)) + '%', "%", UIFont::systemFontOfSize(18)));
    if (plan.status == PlanDetail::NotStarted)
        surplusLabel->setText(PlanPage::daysText(plan.totalFinishTime));
    if (plan.status == PlanDetail::Reading)
        surplusLabel->setText(QString("还剩%1天").arg(plan.planRemainDay));
    if (plan.status == PlanDetail::Finished) surplusLabel->setText("已完成");
}

PlanDetailHeaderView::~PlanDetailHeaderView() { LogVerbose("计划详情headerview正常释放了。。。"); }

void PlanDetailHeaderView::setPlanDetail(const PlanDetail* plan) {
    topView->setHidden(!plan);
    // A plan that is overdue may have negative days left; it gets 0, which leaves today as the
    // single choice.
    if (plan) lastDay = std::max<qint64>(plan->planRemainDay, 0);
    // Clamps the day again to the new limit: day 5 becomes day 3 when the new plan has 3 days
    // left.
    showDay(daysFromToday);
    if (!plan) return;
    pictureTap->setEnabled(plan->isOwner == 1);
    titleLabel->setText(plan->name);
    // A real start wins over an expected one; with neither the label is emptied, so that no date
    // of an earlier plan remains.
    startTimeLabel->setText(plan->beginTime > 0 ? "开始时间" + PlanPage::dayText(plan->beginTime)
                            : plan->expectBeginTime > 0
                                ? "预计开始时间" + PlanPage::dayText(plan->expectBeginTime)
                                : QString());
    introductionLabel->setText(plan->desc);
    progressView->setPlanDetailModel(*plan);
    rewardSuperView->setHidden(plan->status != PlanDetail::Finished);
}

void PlanDetailHeaderView::setShowsStepper(bool shows) {
    bottomHeightConstraint->setConstant(shows ? stepperHeight : 0);
    // The height follows the constraint: 285 with the stepper, 250 without.
    setHeight(pictureHeight + bottomHeightConstraint->constant());
}

void PlanDetailHeaderView::setIncomeClickDate(const QDate& date) {
    // A past date gives a negative count, which showDay turns into today. An invalid date changes
    // nothing.
    if (date.isValid()) showDay(currentDateTime().date().daysTo(date));
}

// Counted from the current date at each call, so after midnight the same count means the next
// date.
QDate PlanDetailHeaderView::clickDate() const { return currentDateTime().date().addDays(daysFromToday); }

void PlanDetailHeaderView::showDay(qint64 days) {
    daysFromToday = std::clamp<qint64>(days, 0, lastDay);
    timeLabel->setText(daysFromToday == 0 ? "今天" : clickDate().toString("MM月dd日"));
    leftButton->setEnabled(daysFromToday > 0);
    rightButton->setEnabled(daysFromToday < lastDay);
}

void PlanDetailHeaderView::step(int days) {
    showDay(daysFromToday + days);
    // Emitted after the change, so a listener reads the new day from clickCount() or clickDate().
    emit dayStepped();
}

void PlanDetailBackdrop::showPicture(const QString& address, const QString& placeholder) {
    overlayView->setImage(UIImage::imageNamed("planDetailHeaderGaussBG"));
    pictureView->setImageWithURL(address, UIImage::imageNamed(placeholder));
}

void PlanDetailBackdrop::showBlurred(const QString& address) {
    overlayView->setImage(UIImage::imageNamed("calendarGaussBG"));
    pictureView->setImageWithURL(
        address, UIImage::imageNamed("planHeaderPlaceholder"), ImageCache::RetryFailed,
        [view = QPointer(pictureView.get())](const UIImage& picture, const Error&) {
            // The load may end after the view is gone, or without a picture; in the latter case
            // the view keeps what it shows.
            if (view && picture)
                view->setImage(imageByBlurRadius(picture, 30, {}, QPainter::CompositionMode_SourceOver, 1.8));
        });
}

void PlanDetailBackdrop::stretchBy(double distance) {
    constexpr double barHeight = 64;
    // The top moves up by the same distance as the height grows, so the bottom edge stays at 250:
    // -64 - d + 64 + 250 + d.
    setFrame({0, -barHeight - distance, UIScreen::mainScreen().bounds().width(),
              barHeight + PlanDetailHeaderView::pictureHeight + distance});
}

#include "moc_PlanDetailHeaderView.cpp"
