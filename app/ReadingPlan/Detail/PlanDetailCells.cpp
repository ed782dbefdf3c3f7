/*
 * Fills the table cells of a plan's page from their models. A cell's setModel hands the model to
 * the base class, takes the typed record out of it and stops when there is none. Cells used as
 * layout templates stop early too, before pictures and texts are set. The training cell passes its
 * readers on to the avatar line and its rates to showProgress, while the activity cell stays
 * subscribed to counts that change after it was filled.
 */
#include "app/ReadingPlan/Detail/PlanDetailCells.h"

#include "app/ReadingPlan/Choosing/PlanPage.h"
#include "app/ReadingPlan/Detail/TrainingRowTexts.h"
#include "app/ReadingPlan/Status/ReadPlanStatusBusiness.h"
#include "app/ZQ50API/Activity/Activitylist.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIScreen.h"

REGISTER_CLASS(ImagePhotosView)
REGISTER_CLASS(ReadPlanDetailCell)
REGISTER_CLASS(ReadActivitySectionCell)
REGISTER_CLASS(MyActivityCell)

void ImagePhotosView::setJoinUsers(const QList<Ref<Joinusers>>& users) {
    constexpr double side = 23, step = 24;
    // Stores the new list and compares it with the old one in a single step; for an equal list the
    // avatars already there are kept.
    if (std::exchange(joinUsers, users) == users) return;
    removeAllSubviews();
    // The last avatar needs no gap after it, hence the + 1. On a screen 375 wide this is 248 / 24,
    // so 10 places.
    const qsizetype places =
        std::min(users.size(), qsizetype((UIScreen::mainScreen().bounds().width() - 128 + 1) / step));
    for (qsizetype place = 0; place < places; ++place) {
        const auto avatar = make<UIImageView>(QRectF(1 + double(place) * step, 0, side, side));
        const auto ring = make<UIImageView>(avatar->bounds());
        ring->setImage(UIImage::imageNamed("ReadPlan_avatarCover"));
        avatar->addSubview(ring);
        avatar->setCornerRadius(side / 2);
        // With 10 places and 12 users the tenth place shows the "more" picture and nine faces
        // remain; with exactly 10 users all ten are faces.
        if (place + 1 == places && users.size() > places)
            avatar->setImage(UIImage::imageNamed("readPlan_peopleMore"));
        else
            avatar->setImageWithURL(users[place]->custImg, UIImage::imageNamed("avatar_46x46"));
        addSubview(avatar);
    }
}

void ReadPlanDetailCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto training = refIn<Trainings>(model);
    if (!training) return;
    bottomViewHeightConstraint->setConstant(training->isLastTrain ? 0.5 : 5);
    // The gap at the bottom is set before this return because a template cell needs it as well: it
    // is thin under the last training and 5 under the others.
    if (isTemplateLayoutCell) return;
    PlanPage::showCover(*bookCoverImage->coverView, *training);
    bookTitleLabel->setText(training->title);
    thumnailView->setJoinUsers(training->joinUsers);
    readCountLabel->setText(QString("%1人在读").arg(training->joinUserCount));
    readButton->setHidden(training->isFutureDay);
    readButton->setTitle(training->downloadStatus == Downloading ? "下载中..." : "阅读");
    showProgress(*training);
}

void ReadPlanDetailCell::showProgress(const Trainings& training) {
    const TrainingRowTexts texts(training);
    const UIFont font =
        texts.highlightIsRank ? UIFont::boldSystemFontOfSize(15) : UIFont::systemFontOfSize(13);
    statusImageView->setImage(UIImage::imageNamed(texts.icon));
    todayTargetLabel->setAttributedText(
        ZQAttributedStringWithColorAndFont(texts.main, texts.highlight, PlanPage::accent, font));
    todayReadLabel->setText(texts.today);
    totalProgressLabel->setText(texts.total);
    // Both bars are measured against the same track, so their lengths can be compared. On a screen
    // 375 wide the track is 259, and a rate of 0.5 gives 129.5; rates outside 0 to 1 are cut to
    // the ends.
    const double track = UIScreen::mainScreen().bounds().width() - 116;
    totalProgressWidth->setConstant(track * std::clamp(training.totalFinishRate, 0.0, 1.0));
    targetProgressWidth->setConstant(track * std::clamp(training.expectTotalFinishRate, 0.0, 1.0));
}

void ReadPlanDetailCell::readTapped() {
    // The button stays enabled while its title says that the book is loading, so a tap in that
    // time is dropped here.
    if (refIn<Trainings>(model())->downloadStatus != Downloading) notifyEvent(Read, readButton);
}

void ReadActivitySectionCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    if (const auto section = refIn<ActivitySectioinModel>(model)) titleLabel->setText(section->title);
}

void MyActivityCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto activity = refIn<Activitylist>(model);
    if (!activity || isTemplateLayoutCell) return;
    commonView->setActivityModel(activity);
    // A reused cell may still follow its former activity, whose counts would go on writing into
    // these labels.
    following.cancel();
    following = activity->deeds->follow(this, [this](const Deeds& deeds) {
        readCountLabel->setText(QString("阅读：%1").arg(deeds.readCount()));
        praiseCountLabel->setText(QString("赞：%1").arg(deeds.praiseCount()));
        commentCountLabel->setText(QString("评：%1").arg(deeds.commentCount()));
    });
    // createTime is in milliseconds and the date is made from seconds.
    timeLabel->setText(ReadPlanStatusBusiness::fromatDateToStringWithDate(
        QDateTime::fromSecsSinceEpoch(activity->createTime / 1000)));
}

#include "moc_PlanDetailCells.cpp"
