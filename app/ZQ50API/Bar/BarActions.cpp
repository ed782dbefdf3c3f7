/*
 * Sends the requests about bars, their members and their books, and those that create, edit or
 * join one. The calls through ZQAPI decode the answer into a model, while those through
 * ZQNetworking hand over the raw result. joinBar and createBar go out with a request id, and
 * joinBar also drops the id of the opposite action once it has succeeded.
 */
#include "app/ZQ50API/Bar/BarActions.h"

#include "app/ZQFramework/Network/RequestIds.h"
#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<BarDetailInfoStatusModel>> ZQ50API::fetchBookBarDetailInfoWithID(const QString& barId,
                                                                               const QString& objectId) {
    return ZQAPI::get<BarDetailInfoStatusModel>(
        "queryBarInfoV2", ZQNetworkParam::onlyGiven({{"barId", barId}, {"objectId", objectId}}));
}

AsyncTask<Ref<BarMemberListStatusModel>> ZQ50API::fetchBookBarMemberListWithBarId(const QString& barId,
                                                                                  int pageNo) {
    // Tests for null, not for empty: an empty id that isn't null is still sent.
    if (barId.isNull()) return AsyncTask<Ref<BarMemberListStatusModel>>::cancelled();
    return ZQAPI::get<BarMemberListStatusModel>("queryBarMemberV2", {{"barId", barId}, {"pageNo", pageNo}});
}

AsyncTask<Ref<BarBookModelWrap>> ZQ50API::fetchBarBookWithBarId(const QString& barId) {
    if (barId.isNull()) return AsyncTask<Ref<BarBookModelWrap>>::cancelled();
    // The cache key holds the bar's id, so the books of one bar aren't given for another.
    return ZQAPI::get<BarBookModelWrap>("queryBarBook", {{"barId", barId}}, "bookBar-barBook-" + barId);
}

AsyncTask<Ref<TagListModelWrap>> ZQ50API::fetchTagList() {
    return ZQAPI::get<TagListModelWrap>("getRecommendTagList");
}

AsyncTask<Ref<ZQ50Request>>
ZQ50API::editBarDescriptionWithBarInfo(const QString& barId, const QString& barName, const QString& barDesc) {
    // createBar with action 2 edits; CreateBarInfo has 1 to create and 3 to change the picture.
    return ZQAPI::get<ZQ50Request>(
        "createBar", {{"barId", barId}, {"barName", barName}, {"barDesc", barDesc}, {"actionType", "2"}});
}

AsyncTask<Ref<ZQNetworkingResult>> ZQ50API::joinBar(const QString& barId, BarMemberAction action,
                                                    const QString& applyReason) {
    QVariantMap parameters{
        {"toekn", ZQNetworkParam::token()}, // so the server spells it
        {"actionType", int(action)},
        {"barId", barId},
        {"applyReason", ZQNetworkParam::orNull(applyReason)},
    };
    const auto sending =
        ZQNetworking::dataWithParam(ZQNetworkParam::paramForAPI("barMember", withRequestId(parameters)));
    // Changed only now that the request is built. Joining (1) turns into quitting (2); quitting
    // and applying for master (3) both turn into joining.
    parameters["actionType"] =
        int(action == BarMemberAction::Join ? BarMemberAction::Quit : BarMemberAction::Join);
    // After a join and a quit, a second join must not go out under the first one's id, so success
    // drops the id kept for the opposite action. The callback hangs beside the returned task, and
    // the caller still gets the plain answer.
    sending.then(nullptr, [undone = parameters](const auto&) { RequestIds::forget(undone); });
    return sending;
}

AsyncTask<Ref<ZQNetworkingResult>> ZQ50API::isBarMember(const QString& barId) {
    return ZQNetworking::dataWithParam(ZQNetworkParam::paramForAPI("isBarMember", {{"barId", barId}}));
}

AsyncTask<Ref<ZQNetworkingResult>> ZQ50API::queryBarDefImg() {
    return ZQNetworking::dataWithParam(ZQNetworkParam::paramForAPI("queryBarDefImg", {}));
}

AsyncTask<Ref<ZQNetworkingResult>> ZQ50API::createBar(const CreateBarInfo& bar) {
    QVariantMap parameters = ZQNetworkParam::onlyGiven({{"barId", bar.barId},
                                                        {"barName", bar.barName},
                                                        {"barDesc", bar.barDesc},
                                                        {"barImgUrl", bar.barImgUrl},
                                                        {"bookType", bar.bookType},
                                                        {"objectId", bar.objectId},
                                                        {"tags", bar.tags},
                                                        {"requestId", bar.requestId}});
    // Added apart from the optional values, since it is always sent, and as a plain number.
    parameters["actionType"] = int(bar.actionType);
    return ZQNetworking::dataWithParam(ZQNetworkParam::paramForAPI("createBar", withRequestId(parameters)));
}

#include "moc_BarActions.cpp"
