/*
 * Shows the user's level and the way to the next one, along with a paged list of gains. Both come
 * from the same request: loadData passes the cursor to the business, which sets its header model
 * while it reads the answer, and that change calls showLevel.
 */
#include "app/UserCenter/Grade/ZQMyGradeViewController.h"

#include "app/Shared/Gifts/ZQMediaPacketHandler.h"
#include "app/ZQ50API/People/Profile.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQMyGradeViewController)

void ZQMyGradeViewController::buildData() {
    // Keep this ahead of the base's buildData, which then runs with the business in place.
    business = experienceBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 60;
    // showLevel uses the header model without a null test, so it is called from here only, once an
    // answer has set one.
    connect(experienceBusiness.get(), &ExperienceBusiness::headerModelChanged, this, [this] { showLevel(); });
}

void ZQMyGradeViewController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    loadData({});
}

void ZQMyGradeViewController::loadData(const QVariant& cursor) {
    showLoading(experienceBusiness->loadExperience(cursor));
}

void ZQMyGradeViewController::handleTableCellEvent(const CellEvent& event) {
    // A year row carries an ExperienceInfoModel too, but no packet is set in it, so a tap on it
    // does nothing.
    const auto record = refIn<ExperienceInfoModel>(proxy->viewModelAtIndexPath(event.indexPath)->model);
    if (!record->mediaPacketId.isEmpty()) ZQMediaPacketHandler::handleMyOwnMediaPackt(record->mediaPacketId);
}

void ZQMyGradeViewController::showLevel() {
    const auto grade = refIn<ExperienceInfoRequest>(experienceBusiness->headerModel());
    levelLabel->setText(QString("Lv.%1").arg(grade->level));
    experienceLabel->setText(QString("经验值 %1").arg(grade->experience));
    // The share of the level already covered, times the track's width. For a level from 100 to
    // 300, 150 gained and a track of 200, that is 200 * 50 / 200 = 50, with 150 left to gain. max
    // avoids a division by zero when both bounds are equal.
    progressWidth->setConstant(track->bounds().width() * (grade->experience - grade->levelBegin) /
                               std::max<qint64>(1, grade->levelEnd - grade->levelBegin));
    nextLevelLabel->setText(
        QString("再得%1点经验升到 Lv.%2").arg(grade->levelEnd - grade->experience).arg(grade->level + 1));
    emptyLabel->setHidden(grade->experience > 0);
}

#include "moc_ZQMyGradeViewController.cpp"
