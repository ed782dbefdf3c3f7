/*
 * Sends the requests behind creating a bar and reports their outcome through observed properties.
 * The default pictures land in defaultImageArray, a new bar's id in barIdNum, and a changed
 * picture sets isChangeBgImageSucess. Creation and change share one method, which differs only in
 * what it takes for success and in the message for a failure.
 */
#include "app/BookBar/Create/BarEasyBusiness.h"

#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "platform/core/Log.h"

AsyncTask<> BarEasyBusiness::loadDefaultImageWhenCreateBar() {
    return askForContent(ZQ50API::queryBarDefImg())
        .then(this,
              [this](const Ref<ZQNetworkingResult>& result) {
                  setDefaultImageArray(RawAnswer(result).data.value("barDefImg").toStringList());
              })
        .continueWithError(this, [](const AsyncTask<>& load) {
            if (load.error()) LogDebug("获取吧默认图片错误信息-- >%1", load.takeError());
        });
}

AsyncTask<> BarEasyBusiness::createBarRequest(const CreateBarInfo& bar) {
    // Copied now because the answer comes later, when the referenced bar may be gone.
    const bool isNew = bar.actionType == CreateBarInfo::Create;
    return sendOnce(*this, "bar", [&] { return ZQ50API::createBar(bar); })
        .continueWith(this, [this, isNew](const AsyncTask<Ref<ZQNetworkingResult>>& request) {
            if (request.isCancelled()) return AsyncTask<>::cancelled();
            if (const Error error = request.takeError()) {
                LogDebug("创建、修改吧错误--- > %1", error);
                ZQHUD::alertWithMessage(error.message);
                // The user has just been told, so the caller sees a cancelled task and has no
                // error left to show.
                return AsyncTask<>::cancelled();
            }
            const RawAnswer answer(request.result());
            const QString barId = answer.data.value("barId").toString();
            // A new bar counts as made only when its id has come along; a change needs no id.
            if (answer.isAccepted() && (!isNew || !barId.isEmpty())) {
                isNew ? setBarIdNum(barId) : setIsChangeBgImageSucess(true);
                return AsyncTask<>::withValue({});
            }
            LogDebug("创建修改书吧错误信息-- > %1", answer.message);
            // The answer's message is shown only for a refusal. If a creation is accepted but
            // brings no id, the user reads "建吧失败", whatever the message says.
            const bool saysWhy = !answer.isAccepted() && !answer.message.isEmpty();
            ZQHUD::alertWithMessage(saysWhy ? answer.message : isNew ? "建吧失败" : "未知错误");
            return AsyncTask<>::cancelled();
        });
}

#include "moc_BarEasyBusiness.cpp"
