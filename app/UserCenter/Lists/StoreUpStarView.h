#pragma once

#include "app/ZQ50API/StoreUpList.h"
#include "platform/core/Subscription.h"
#include "platform/ui/UIImageView.h"

// The star of a row, full while its item is collected. Somebody else's collection has none.
class StoreUpStarView : public UIImageView {
    Q_OBJECT

public:
    StoreUpStarView();
    void follow(StoreUpItem& item);

private:
    Subscription following;
};
