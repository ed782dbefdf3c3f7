#pragma once

#include "app/ZQ50API/Wallet/Account.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

class RechargeBusiness : public ZQBusiness {
    Q_OBJECT
public:
    using Options = QList<Ref<ActivityInfos>>;

    AsyncTask<> loadGetDeposit(); // the model becomes the Options
    // Those that bring enough bells, and always the last one.
    static Options optionsCovering(const Options& all, qint64 needMoney, bool onlyGold);
};
