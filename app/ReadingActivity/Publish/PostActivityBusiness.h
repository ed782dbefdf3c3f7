#pragma once

#include "app/ZQ50API/Activity/ActivityRewards.h"
#include "app/ZQ50API/Activity/PostActivity.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

#include <QColor>

// A row of the page that publishes an activity.
class ActivitySetting : public Object {
    Q_OBJECT
public:
    enum Type { TargetCount, StartDate, EndDate };

    Type type = TargetCount;
    QString iconName, title, subTitle;
    QColor titleColor, subTitleColor;
    bool isLastRow = false;
};

// Its model holds the rows of that page.
class PostActivityBusiness : public ZQBusiness {
public:
    CellViewModels getPostActivityData();

    // A newer question ends the one before.
    AsyncTask<Ref<ActivityRewards>> getReadingActivityRewardsWithPlanId(const QString& planId,
                                                                        const QString& startTime);
    static AsyncTask<Ref<PostActivityResult>> postActivityWithParam(const PostActivityParam& activity) {
        return ZQ50API::postActivityWithParam(activity);
    }
};
