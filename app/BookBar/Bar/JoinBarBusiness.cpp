/*
 * Sends a membership request to the server under the key "member". Once the answer is accepted,
 * the action's number goes into sucessNo; a failed request leaves it as it was.
 */
#include "app/BookBar/Bar/JoinBarBusiness.h"

#include "app/ZQFramework/Business/Sending.h"

AsyncTask<> JoinBarBusiness::joinBarRequestWithActionType(BarMemberAction action, const QString& barId,
                                                          const QString& applyReason) {
    return sendOnce(*this, "member",
                    [&] { return RawAnswer::accepted(ZQ50API::joinBar(barId, action, applyReason)); })
        .then(this, [this, action](const RawAnswer&) { setSucessNo(int(action)); });
}

#include "moc_JoinBarBusiness.cpp"
