#pragma once

#include "app/ZQ50API/Bar/BarActions.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// Joins a bar, quits it, or applies to be its master. It shows the server's refusal itself.
class JoinBarBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(int, sucessNo, setSucessNo) // the action that succeeded last; 0 before any
public:
    AsyncTask<> joinBarRequestWithActionType(BarMemberAction action, const QString& barId,
                                             const QString& applyReason = {});
};
