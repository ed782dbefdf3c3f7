#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// Tips for an article's author, in gold bells.
class DaShangBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(std::optional<qint64>, yue, setYue) // the user's gold bells, once they are known
public:
    static constexpr int tooFewBells = 15801; // the code of that refusal

    AsyncTask<QStringList> getDaShang(); // the amounts on offer
    AsyncTask<> loadBalance();
    // One at a time.
    AsyncTask<> rewardWithDigestId(const QString& digestId, const QString& cId, const QString& channelType,
                                   qint64 cons);
};
