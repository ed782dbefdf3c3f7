/*
 * Fills a row with an activity, its creator, its time and its status, leaving the activity itself
 * to commonView.
 */
#include "app/Shared/Activities/RecommendActivityCell.h"

#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"

REGISTER_CLASS(RecommendActivityCell)

RecommendActivityCell::~RecommendActivityCell() { LogDebug("RecommendActivityCell安全释放"); }

void RecommendActivityCell::setModel(const QVariant& model) {
    const auto activity = refIn<Activitylist>(model);
    // A model of another kind is turned away before the base class gets it, so the row stays as it
    // was.
    if (!activity) return;
    ZQ50TableViewCell::setModel(model);
    commonView->setActivityModel(activity);
    // An empty record replaces a missing creator, which spares the lines below a null check.
    const Ref<UserBaseInfo> creator = activity->userBaseInfo ? activity->userBaseInfo : make<UserBaseInfo>();
    headImageView->setImageWithURL(creator->custImg, UIImage::imageNamed("avatar_70x70"));
    nickNameLabel->setText(shownName(creator->nickName));
    // createTime is in milliseconds and is cut to whole seconds. The word for today is removed
    // from the text.
    timeLabel->setText(
        ZQ50Formater::dateStringWithDate(QDateTime::fromSecsSinceEpoch(activity->createTime / 1000))
            .remove("今天"));
    statusButotton->setActivityStatus(activity->status);
}

#include "moc_RecommendActivityCell.cpp"
