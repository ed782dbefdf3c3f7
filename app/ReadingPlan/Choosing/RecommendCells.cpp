/*
 * Fills the cells for plans: the card for a plan of one's own, the card of a given plan, and a
 * book in a plan. Cells are used again for other rows, so setModel() sets the hidden states anew
 * and doesn't rely on what the last row left. The cards' levels are set by their place in the
 * list, so that they overlap in a fixed order.
 */
#include "app/ReadingPlan/Choosing/RecommendCells.h"

#include "app/ReadingPlan/Choosing/PlanPage.h"
#include "app/Shared/Plans/MyReadingPlanListCell.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ReadPlanRecommendCustomCell)
REGISTER_CLASS(ReadPlanRecommendPlanCell)
REGISTER_CLASS(ReadPlanRecommendBookCell)

namespace {
constexpr double lowestCardLevel = 10000;
constexpr int cardPictures = 5;
}

void ReadPlanRecommendCustomCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    // This card has the lowest level. The plan with index 0 gets 10001 and the next 10002, so each
    // card lies over the one before it.
    layer()->setZPosition(lowestCardLevel);
    // A template cell serves only to measure the height, so it loads no picture.
    if (const QString address = model.toString(); !address.isEmpty() && !isTemplateLayoutCell)
        bgImageView->setImageWithURL(address, UIImage::imageNamed("ReadPlan_zdy"));
}

void ReadPlanRecommendPlanCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto plan = refIn<PlanDetail>(model);
    // A model that isn't a plan leaves the labels as they were.
    if (!plan) return;
    layer()->setZPosition(lowestCardLevel + 1 + double(plan->planIndex));
    planNameLabel->setText(plan->name);
    descriptionLabel->setText(plan->desc);
    planDaysLabel->setText(PlanPage::daysText(plan->totalFinishTime));
    trainsCountLabel->setText(QString("(共%1本书)").arg(plan->trainings.size()));
    trainsCountLabel->setHidden(plan->trainings.isEmpty());
    showPicture(*plan);
    showPrices(*plan);
}

void ReadPlanRecommendPlanCell::showPicture(const PlanDetail& plan) {
    const bool standsAlone = plan.moduleType == 1;
    // Of three plans only the one with index 2 passes, as 2 + 1 == 3. A single plan isn't the last
    // of several and keeps the darker mask of 0.4.
    const bool isLastOfSeveral = plan.allPlanCount > 1 && plan.planIndex + 1 == plan.allPlanCount;
    currentImageViewHeightConstraint->setConstant(standsAlone ? 100 : 110);
    maskViewCust->setHidden(standsAlone);
    maskViewCust->setAlpha(isLastOfSeveral ? 0.2 : 0.4);
    const bool hasOwnPicture = plan.showURLImage && !plan.imgUrl.isEmpty();
    upImageView->setImage(UIImage::imageNamed(hasOwnPicture ? "ReadPlan_deepShade" : "ReadPlan_shade"));
    if (hasOwnPicture)
        return currentImageView->setImageWithURL(plan.imgUrl, UIImage::imageNamed("ReadPlan_custom_bgMask"));
    // A cell used before may still be loading a picture for its former plan, which would replace
    // the built-in one when it arrives.
    currentImageView->cancelCurrentImageLoad();
    // The five pictures are numbered from 1 and taken in turn: index 4 gives the fifth, and index
    // 5 the first again.
    currentImageView->setImage(
        UIImage::imageNamed(QString("ReadPlan_tjmr%1").arg(plan.planIndex % cardPictures + 1)));
}

void ReadPlanRecommendPlanCell::showPrices(const PlanDetail& plan) {
    // Prices are whole hundredths of a yuan, so 1990 is shown as 19.9 yuan.
    originPriceLabel->setText("原价：" + ZQ50Formater::yuanText(plan.originPrice / 100.0));
    // The original price is shown only when it is higher than the price of the plan, so equal
    // prices don't look like a reduction.
    originPriceLabel->setHidden(plan.planPrice >= plan.originPrice);
    planPriceLabel->setAttributedText(ZQAttributedStringWithColorAndFont(
        plan.planPriceStr(), "免费", MyReadingPlanListCell::freeOnPicture, UIFont::systemFontOfSize(12)));
}

void ReadPlanRecommendBookCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto training = refIn<Trainings>(model);
    if (!training) return;
    bookNameLabel->setText(training->title);
    authorLabel->setText(training->authorName);
    descriptionLabel->setText(training->descs);
    planPriceLabel->setText(training->trainPriceStr());
    // A discount is a share of the price and is shown in tenths: 0.85 gives 8.5折. The badge is
    // hidden for a free book, for a share of 0 or less, and for 1 or more, where nothing is taken
    // off.
    const double tenths = training->discount * 10;
    discountBtn->setHidden(training->trainingPrice == 0 || tenths <= 0 || tenths >= 10);
    discountBtn->setTitle(QString::asprintf("计划专享:%.1f折", tenths));
    PlanPage::showPace(*planDaysLabel, *minutesLabel, *training);
    if (!isTemplateLayoutCell) PlanPage::showCover(*coverImageView, *training);
}

void ReadPlanRecommendBookCell::layoutSubviews() {
    ZQ50TableViewCell::layoutSubviews();
    // The shadow's outline is made from the cover's bounds, so the content is laid out first.
    // Otherwise the outline would have the size from before this layout.
    contentView()->layoutIfNeeded();
    setShadowPathWithEdge(coverImageView.get(), makeInsets(0, 0, 2, 4));
}

#include "moc_RecommendCells.cpp"
