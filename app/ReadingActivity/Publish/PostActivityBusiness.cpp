/*
 * Builds the rows of the publishing page and asks for the rewards of a plan. The rows are handed
 * out and also kept as the business's model, so the page can later find a setting by its type and
 * change its text in place.
 */
#include "app/ReadingActivity/Publish/PostActivityBusiness.h"

#include "app/ZQFramework/Category/UIColorZQ.h"

namespace {
// Wraps one setting in a row of height 50. The end date is grey because the user can't choose it,
// and it also counts as the last row.
Ref<ZQ50TableViewCellViewModel> activitySettingRow(ActivitySetting::Type type, const QString& icon,
                                                   const QString& title, const QString& subTitle) {
    const auto setting = make<ActivitySetting>();
    const bool isGiven = type == ActivitySetting::EndDate; // by the plan
    setting->type = type;
    setting->iconName = icon;
    setting->title = title;
    setting->subTitle = subTitle;
    setting->titleColor = isGiven ? UIColor::zqLightGrayColor() : UIColor::zqBlackColor();
    setting->subTitleColor = isGiven ? UIColor::zqLightGrayColor() : UIColor::zqBlueColor();
    setting->isLastRow = isGiven;
    return ZQ50TableViewCellViewModel::modelWithNib("ActivitySettingCell", setting, 50);
}
}

CellViewModels PostActivityBusiness::getPostActivityData() {
    // A fresh parameter object supplies the first texts, so they agree with the defaults that are
    // sent when nothing is changed.
    const PostActivityParam usual;
    const CellViewModels rows{
        ZQ50TableViewCellViewModel::modelWithNib("ActivityDescCell", QVariant(), 155),
        ZQ50TableViewCellViewModel::modelWithNib("ActivityAddPicCell", QVariant(), 178),
        activitySettingRow(ActivitySetting::TargetCount, "targetJoinedCount", "设置目标人数",
                           usual.minFinishPeople + "人"),
        activitySettingRow(ActivitySetting::StartDate, "postStartDate", "开始日期", usual.startTime),
        activitySettingRow(ActivitySetting::EndDate, "postEndDate", "结束日期", usual.startTime),
    };
    setModel(QVariant::fromValue(rows));
    return rows;
}

AsyncTask<Ref<ActivityRewards>>
PostActivityBusiness::getReadingActivityRewardsWithPlanId(const QString& planId, const QString& startTime) {
    return ask(ZQ50API::getReadingActivityRewardsWithPlanId(planId, startTime), "rewards");
}

#include "moc_PostActivityBusiness.cpp"
