/*
 * Fills an activity's card from one Activitylist record: picture, texts, book covers, progress and
 * status. The constructor loads the view first, because setActivityModel writes straight to its
 * outlets.
 */
#include "app/Shared/Activities/ActivityDisplayView.h"

#include "platform/core/Classes.h"
#include "platform/core/Log.h"

REGISTER_CLASS(ActivityDisplayView)

ActivityDisplayView::ActivityDisplayView() {
    loadView();
    setClipsToBounds(true);
}

ActivityDisplayView::~ActivityDisplayView() { LogDebug("ActivityDisplayView 安全释放"); }

void ActivityDisplayView::setActivityModel(const Ref<Activitylist>& newActivity) {
    if (!newActivity || newActivity == activity) return;
    activity = newActivity;
    topBackgroundImage->setImageWithURL(activity->imgUrl, UIImage::imageNamed("planHeaderPlaceholder"));
    // One margin serves both sides, and the right constraint takes it negated: 12 gives 12 and
    // -12. A negative margin counts as 0.
    pictureLeft->setConstant(qMax(activity->leftRightMargin, 0.0));
    pictureRight->setConstant(-pictureLeft->constant());
    titleLabel->setText(activity->name);
    detailLabel->setText(activity->descs);
    booksView->setModel(activity->trainings);
    completeProgressLabel->setText(QString("活动完成%1%").arg(activity->completion));
    // Completion is a percentage, while the bar takes a share: 45 reads "45%" above and fills 0.45
    // here.
    progressView->setShare(activity->completion / 100.0);
    otherMesageLabel->setText(QString("%1人感兴趣 | %2人参与 | 剩余%3天")
                                  .arg(activity->browseCount)
                                  .arg(activity->joinPeople)
                                  .arg(activity->remainDays));
    statusButton->setActivityStatus(activity->status);
}

#include "moc_ActivityDisplayView.cpp"
