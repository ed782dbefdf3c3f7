#include "app/BookBar/Bar/JoinBarBusiness.h"

#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "platform/core/Log.h"

AsyncTask<> JoinBarBusiness::joinBarRequestWithActionType(BarMemberAction action, const QString& barId,
                                                          const QString& applyReason) {
    return sendOnce(*this, "member", [&] { return ZQ50API::joinBar(barId, action, applyReason); })
        .then(this,
              [this, action](const Ref<ZQNetworkingResult>& result) {
                  const RawAnswer answer(result);
                  if (!answer.isAccepted()) {
                      if (!answer.whole.isEmpty()) ZQHUD::alertWithMessage(answer.refusal().message);
                      return AsyncTask<>::withError(answer.refusal());
                  }
                  setSucessNo(int(action));
                  return AsyncTask<>::withValue({});
              })
        .continueWithError(this, [](const AsyncTask<>& request) {
            if (request.error()) LogDebug("加入吧失败-- >%1", request.error());
        });
}

#include "moc_JoinBarBusiness.cpp"
