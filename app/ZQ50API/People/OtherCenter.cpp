/*
 * Asks about another user's book, plans and channel, as one batch or part by part.
 * otherCenterBatch puts three actions into a map, getReadingBookAndPlanAndChannel sends that map
 * in a single "multiAction" call, and the other two methods ask for the book or the channel alone.
 */
#include "app/ZQ50API/People/OtherCenter.h"

#include "app/ZQFramework/Network/ZQAPI.h"

#include <QJsonDocument>

QVariantMap ZQ50API::otherCenterBatch(const QString& pubId) {
    const auto entry = [](const QString& action, const QVariantMap& parameters) {
        return QVariantMap{{"action", action}, {"params", parameters}};
    };
    // These action names are also the keys under "data.result" by which OtherCenterRequest finds
    // its parts, so both places must change together.
    const QVariantList entries{
        entry("getCurrentReadingBookInfo", {{"userPubId", pubId}}),
        entry("myPlanList", {{"statusType", "1"}, {"pubCustId", pubId}, {"isCreatePage", 0}}),
        entry("getMyChannelInfo", {{"userPubId", pubId}}),
    };
    return {{"noDependActions", entries}};
}

AsyncTask<Ref<OtherCenterRequest>> ZQ50API::getReadingBookAndPlanAndChannel(const QVariantMap& batch) {
    // The batch travels as the JSON text of one parameter, "field", not as nested parameters.
    const QString text = QString::fromUtf8(QJsonDocument::fromVariant(batch).toJson());
    return ZQAPI::get<OtherCenterRequest>("multiAction", {{"field", text}});
}

AsyncTask<Ref<OtherCenterBookInfoRequest>> ZQ50API::getReadingBook(const QString& pubId) {
    return ZQAPI::get<OtherCenterBookInfoRequest>("getCurrentReadingBookInfo", {{"userPubId", pubId}});
}

AsyncTask<Ref<OtherCenterChannelInfoRequest>> ZQ50API::getCreatedChannel(const QString& pubId) {
    return ZQAPI::get<OtherCenterChannelInfoRequest>("getMyChannelInfo", {{"userPubId", pubId}});
}

#include "moc_OtherCenter.cpp"
