/*
 * Fetches the sub-home's layout and unpacks the banners that come as JSON text inside a block.
 */
#include "app/ZQ50API/Feed/PageLayout.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

QList<Ref<Banner>> SubData::bannerArr() const {
    QList<Ref<Banner>> banners;
    // Text that is not valid JSON, or has no banner array, yields an empty list.
    for (const QJsonValue entry :
         QJsonDocument::fromJson(block.toUtf8()).object().value("banner").toArray()) {
        const QVariantMap values = entry.toObject().toVariantMap();
        // An entry that lacks a key still gives a banner, with an empty text there.
        banners << make<Banner>();
        for (const char* key : {"title", "coverPic", "toStrategy", "toArticle", "toPost", "toChannelDetail"})
            banners.last()->setProperty(key, values.value(key).toString());
    }
    return banners;
}

AsyncTask<Ref<SubHomeModel>> ZQ50API::fetchNewDiscoverData() {
    return ZQAPI::get<SubHomeModel>("pageLayoutDetail", {{"layoutCode", "HMPG"}});
}

#include "moc_PageLayout.cpp"
