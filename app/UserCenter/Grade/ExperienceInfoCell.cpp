/*
 * Fills a row from an ExperienceInfoModel, either as a year heading or as a gain with its reason,
 * time and amount.
 */
#include "app/UserCenter/Grade/ExperienceInfoCell.h"

#include "app/ZQ50API/People/Profile.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ExperienceInfoCell)
REGISTER_CLASS(NoneExperienceInfoCell)

void ExperienceInfoCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto record = refIn<ExperienceInfoModel>(model);
    if (!record) return;
    // A year of 1 or more marks a heading. It returns before the other outlets are touched, so a
    // heading's layout needs only titleLabel.
    if (record->separateYear >= 1) return titleLabel->setText(QString("%1年").arg(record->separateYear));
    titleLabel->setText(record->reason);
    timeLabel->setText(ZQ50Formater::stringFromInterval(record->creationDate, "MM-dd HH:mm"));
    amountLabel->setText(QString("+%1").arg(record->experience));
    // The same test sets isStill in ExperienceBusiness; keep the two in step.
    disclosure->setHidden(record->mediaPacketId.isEmpty());
}

#include "moc_ExperienceInfoCell.cpp"
