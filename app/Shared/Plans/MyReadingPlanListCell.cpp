/*
 * Fills the card from a PlanDetail in one pass: picture, name, days, price, progress and the
 * titles of its trainings. A model that yields no plan returns before anything is touched, the
 * base class included, so the card keeps what it showed.
 */
#include "app/Shared/Plans/MyReadingPlanListCell.h"

#include "app/ZQ50API/Plan/PlanRecords.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(MyReadingPlanListCell)

void MyReadingPlanListCell::setModel(const QVariant& model) {
    const auto plan = refIn<PlanDetail>(model);
    if (!plan) return;
    ZQ50TableViewCell::setModel(model);
    backGroundImageView->setImageWithURL(plan->imgUrl, UIImage::imageNamed("planHeaderPlaceholder"));
    planNameLabel->setText(plan->name);
    predictDaysLabel->setText(QString("预计%1天读完").arg(plan->totalFinishTime));
    planPriceLabel->setAttributedText(ZQAttributedStringWithColorAndFont(
        plan->planPriceStr(), "免费", freeOnPicture, UIFont::systemFontOfSize(12)));
    progressView->setModel(plan);

    // Trainings without a title are skipped: "A", "" and "B" give "《A》《B》". With no titles at all
    // the label is cleared, which a reused card needs.
    QString titles;
    for (const Ref<Trainings>& training : plan->trainings)
        if (!training->title.isEmpty()) titles += "《" + training->title + "》";
    planDescLabel->setText(titles);
}

#include "moc_MyReadingPlanListCell.cpp"
