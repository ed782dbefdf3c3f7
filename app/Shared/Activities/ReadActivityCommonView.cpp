/*
 * Shows an activity over a blurred version of its picture. setActivityModel hands the choice
 * between description and rank to showRank and the picture to showPicture, then fills the
 * remaining labels and the ring itself. The picture may arrive after the texts, as its blur is
 * made when loading ends.
 */
#include "app/Shared/Activities/ReadActivityCommonView.h"

#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "app/ZQFramework/Category/UIImage/Effects.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"

REGISTER_CLASS(ReadActivityCommonView)

ReadActivityCommonView::~ReadActivityCommonView() { LogDebug("ReadActivityCommonView安全释放"); }

void ReadActivityCommonView::setActivityModel(const Ref<Activitylist>& activity) {
    if (!activity) return;
    showRank(*activity);
    showPicture(activity->imgUrl);
    planNameLabel->setText(activity->name);
    detailLabel->setText(activity->descs);
    // Only the ring is kept within its range: a completion of 130 fills it wholly, while the label
    // still reads "130%".
    circleView->setProgress(qBound(0.0, activity->completion / 100.0, 1.0));
    progressLabel->setText(QString::number(activity->completion) + "%");
    participateLabel->setText(
        QString("%1人感兴趣 | %2人参与").arg(activity->browseCount).arg(activity->joinPeople));
    remainDayLabel->setText(QString("剩余%1天").arg(activity->remainDays));
}

// Exactly one of three views stays visible: the description for somebody else's activity, the
// picture for no rank when the user's own has rank 0, and the rank for any other number. All three
// are set each time, since the view may have shown another activity before.
void ReadActivityCommonView::showRank(const Activitylist& activity) {
    detailLabel->setHidden(activity.isMyActivity);
    rankView->setHidden(!activity.isMyActivity || activity.rank == 0);
    noRankImageView->setHidden(!activity.isMyActivity || activity.rank != 0);
    const QString rank = QString::number(activity.rank);
    rankLabel->setAttributedText(ZQAttributedStringWithAttributes("今日排名第" + rank + "名", rank,
                                                                  NSTextAttributes::builder()
                                                                      .font(UIFont::boldSystemFontOfSize(15))
                                                                      .textColor({255, 96, 96})
                                                                      .attributes));
}

void ReadActivityCommonView::showPicture(const QString& address) {
    const UIImage placeholder = UIImage::imageNamed("planHeaderPlaceholder");
    // The callback replaces the plain picture with the blurred one. If loading brought no image,
    // the placeholder is blurred instead; it is captured by value because the callback can run
    // after this method has returned.
    backgroundImage->setImageWithURL(address, placeholder, ImageCache::RetryFailed,
                                     [this, placeholder](const UIImage& image, const Error&) {
                                         backgroundImage->setImage(
                                             imageByBlurRadius(image ? image : placeholder, 6, {},
                                                               QPainter::CompositionMode_SourceOver, 1.8));
                                     });
}

#include "moc_ReadActivityCommonView.cpp"
