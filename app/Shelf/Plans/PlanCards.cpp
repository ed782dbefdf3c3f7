/*
 * Fills the cards of the plan carousel and passes on what is tapped. Each setModel looks in the
 * model for the record its card can show and leaves the views alone if there is nothing it can
 * use. Taps and buttons go through report, which hands the card, the action and the model to one
 * command.
 */
#include "app/Shelf/Plans/PlanCards.h"

#include "app/Services/Plans/PlanProgress.h"
#include "app/Shared/Plans/CelebrateLook.h"
#include "app/ZQ50API/Plan/PlanRecords.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/core/Tuple.h"
#include "platform/ui/NSLayoutConstraint.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(BFRecommendPlanCollectionCell)
REGISTER_CLASS(BFCycleCollectionViewCell)

namespace {
QString startTimeText(const ZQReadPlanProgress& plan) {
    const auto day = [](quint64 time) {
        return ZQ50Formater::stringFromInterval(double(time), "yyyy年M月d日");
    };
    // The expected start shows only before the plan begins and the real one only while it runs.
    // Any other status, or a time of 0, gives an empty text.
    if (plan.status == ZQReadPlanProgress::NotStarted && plan.expectBeginTime)
        return "预计开始时间" + day(plan.expectBeginTime);
    return plan.status == ZQReadPlanProgress::Running && plan.beginTime ? "开始时间" + day(plan.beginTime)
                                                                        : "";
}
}

void BFBasePlanCollectionViewCell::awakeFromNib() {
    UICollectionViewCell::awakeFromNib();
    // Read before pinBackground overwrites the constant; otherwise the shifts would add up.
    restingTop = backgroundImageTopConstraint->constant();
}

void BFBasePlanCollectionViewCell::report(Action action) {
    // The order counts: ShelfPlans reads the model as the third value.
    if (selectedCommand)
        selectedCommand->execute(QVariant::fromValue(Tuple::of(Ref(this), int(action), model())));
}

void BFBasePlanCollectionViewCell::pinBackground(double gridOffset) {
    // The picture moves down as far as the grid moves the card up, but by no more than the card's
    // height: for a height of 211 an offset of 50 adds 50 and one of 300 adds 211. A negative
    // offset, from pulling down, isn't limited.
    backgroundImageTopConstraint->setConstant(restingTop + std::min(gridOffset, height()));
}

void BFRecommendPlanCollectionCell::setModel(const QVariant& model) {
    BFBasePlanCollectionViewCell::setModel(model);
    const auto plan = refIn<PlanDetail>(model);
    if (!plan) return;
    backgroundImageView->setImageWithURL(plan->imgUrl, UIImage::imageNamed("planHeaderPlaceholder"));
    planNameLbl->setText(plan->name);
    // Prices are in hundredths of a yuan, so 1990 becomes 19.9.
    originPriceLbl->setText("原价:" + ZQ50Formater::yuanText(plan->originPrice / 100.0));
    // The old price shows only beside a lower one: 2000 against 1500 does, while an old price of 0
    // or an equal one is hidden.
    const bool isReduced = plan->originPrice != 0 && plan->planPrice < plan->originPrice;
    originPriceLbl->setHidden(!isReduced);
    setCollapsed(originPriceLbl.get(), !isReduced);
    planPriceLbl->setAttributedText(ZQAttributedStringWithColorAndFont(
        plan->planPrice ? "计划价:" + ZQ50Formater::yuanText(plan->planPrice / 100.0) : "计划价: 免费",
        "免费", {255, 96, 96}, UIFont::systemFontOfSize(12)));
    for (int i = 0; i < trainImageViews.size(); ++i) {
        // value() gives null past the end, so with 2 trainings a third picture is hidden. Showing
        // is set each time too, as cards are reused.
        const Ref<Trainings> training = plan->trainings.value(i);
        trainImageViews[i]->setHidden(!training);
        if (training) CelebrateLook::showCover(*trainImageViews[i], training->coverPic, "bookcover-112x160");
    }
}

void BFCycleCollectionViewCell::setModel(const QVariant& model) {
    BFBasePlanCollectionViewCell::setModel(model);
    if (const auto plan = refIn<ZQReadPlanProgress>(model)) {
        planNameLabel->setText(plan->name);
        startTimeLabel->setText(startTimeText(*plan));
        progressView->setModel(plan);
        backgroundImageView->setImageWithURL(plan->imgUrl, UIImage::imageNamed("planHeaderPlaceholder"));
    } else if (joinCountLabel && !model.isNull()) {
        const QString count = model.toString(); // 0 while it isn't known
        // Below 1 the text names no number; 12 gives "12人正在参与读书计划".
        const QString text = model.toLongLong() < 1 ? "读书计划" : count + "人正在参与读书计划";
        joinCountLabel->setAttributedText(
            ZQAttributedStringWithColorAndFont(text, count, Qt::white, UIFont::systemFontOfSize(20)));
    }
}

#include "moc_PlanCards.cpp"
