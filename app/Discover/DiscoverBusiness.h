#pragma once

#include "app/ZQ50API/Discover/DiscoverActions.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// An entry of the discover tab.
class DiscoverListItemModel : public Object {
    Q_OBJECT
    FIELD(QString, imageUrl) // the name of its icon
    FIELD(QString, itemText)
    FIELD(qint64, noReadCount)
    FIELD(bool, bHasPeople) // readers nearby can see the user
};

// The tab's rows, which are its model, and how much of the two columns is new.
class DiscoverBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(Ref<DiscoverListRequest>, requestModel, setRequestModel) // the last answer
public:
    enum Row { Channels, Bars, Moments, DailyArticles = 4, EarlyChapters, Nearby = 7, Shake };

    void loadDefaultData();
    AsyncTask<Ref<DiscoverListRequest>> getNoReadCount();
};
