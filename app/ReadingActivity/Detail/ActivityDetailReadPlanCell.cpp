/*
 * Fills the row about the plan on which an activity runs: its title, books, price, reading time
 * and a blurred picture. An incomplete model leaves the row unchanged.
 */
#include "app/ReadingActivity/Detail/ActivityDetailReadPlanCell.h"

#include "app/Links/BarPages.h"
#include "app/ZQ50API/Activity/ActivityRanking.h"
#include "app/ZQFramework/Category/UIImage/Effects.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ActivityDetailReadPlanCell)

void ActivityDetailReadPlanCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto detail = refIn<ActivityDetailRequest>(model);
    if (!detail || !detail->activityInfo || !detail->activityInfo->planActivityInfo) return;
    const Activitylist& activity = *detail->activityInfo->planActivityInfo;
    planTitleLabel->setText(activity.planName);
    for (int slot = 0; slot < bookLabels.size(); ++slot) {
        // Past the end of the list value() gives null, so with two books and three labels the
        // third is emptied and hidden. Books beyond the number of labels are not shown.
        const Ref<Trainings> book = activity.trainings.value(slot);
        bookLabels[slot]->setText(book ? "《" + book->title + "》" : QString());
        // The surrounding view is hidden, not just the label, so that the dot goes too.
        bookLabels[slot]->superview()->setHidden(!book);
    }
    showPicture(activity.imgUrl);
    exepetTimeButton->setTitle(QString("预计%1天读完").arg(activity.totalFinishTime));
    planPriceLable->setText(activity.planPriceInfo());
    checkDetailButton->setHidden(detail->comeFromWhere == PostOrigin::Plan);
}

void ActivityDetailReadPlanCell::showPicture(const QString& address) {
    // Runs when loading has ended and puts the blurred picture in place of the loaded one. Without
    // an image, as after a failure, nothing is replaced.
    const auto blur = [this](const UIImage& image, const Error&) {
        if (image)
            planBGImageView->setImage(
                imageByBlurRadius(image, 10, {}, QPainter::CompositionMode_SourceOver, 1.2));
    };
    planBGImageView->setImageWithURL(address, UIImage::imageNamed("planHeaderPlaceholder"),
                                     ImageCache::RetryFailed, blur);
}

#include "moc_ActivityDetailReadPlanCell.cpp"
