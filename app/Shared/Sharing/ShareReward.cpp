#include "app/Shared/Sharing/ShareReward.h"

#include "app/Shared/Sharing/ShareInfo.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"

#include <QUrlQuery>

namespace {
// What differs from the usual record.
QVariantMap sourceOf(const ShareInfo& info) {
    const ZQRouteInfo& route = *info.routeInfo;
    switch (info.moduleType) {
    case ShareInfo::Book:
        return {{"sourceId", route.saleOrProductID}, {"essayType", route.mediaID.toLongLong()}};
    case ShareInfo::Passage:
    case ShareInfo::Note:
        return {{"sourceId", route.saleOrProductID}, {"sourceName", route.summary}};
    case ShareInfo::Channel:
        return {{"sourceId", route.channelID}};
    case ShareInfo::BookList:
        return {{"sourceId", route.bookListID}};
    case ShareInfo::ChannelArticle:
        return {{"sourceId", route.digestID}, {"essayType", 4000}, {"remark", route.channelID}};
    case ShareInfo::DiscoverArticle:
        return {{"sourceId", route.digestID}, {"essayType", 3000}};
    case ShareInfo::WebPage:
        return {{"sourceId", QUrlQuery(QUrl(route.pageURL)).queryItemValue("stId", QUrl::FullyDecoded)},
                {"remark", route.pageURL}};
    case ShareInfo::Bar:
        return {{"sourceId", route.barID}};
    case ShareInfo::Post:
        return {{"sourceId", route.digestID}};
    case ShareInfo::BookGift:
        return {{"sourceId", route.mediaPacketId},
                {"sourceName", route.sendBookSyncInfo},
                {"essayType", route.sendBooksCount}};
    case ShareInfo::GuideArticle:
        return {
            {"sourceId", route.digestID}, {"essayType", 7000}, {"shareType", int(ShareInfo::ChannelArticle)}};
    default:
        return {};
    }
}

QString actionTypeCode(quint64 moduleType) {
    switch (moduleType) {
    case ShareInfo::BookList:
    case ShareInfo::ChannelArticle:
    case ShareInfo::DiscoverArticle:
    case ShareInfo::Post:
    case ShareInfo::GuideArticle:
        return "FXYPTZ/WZ/SD";
    case ShareInfo::Channel:
    case ShareInfo::Bar:
        return "FXYGB/PD";
    case ShareInfo::Book:
        return "FXYBS";
    default:
        return "";
    }
}
}

QVariantList ShareReward::experienceInfos(const ShareInfo& info, int channel) {
    static const QStringList channels{"微信",   "微信朋友圈",  "新浪微博", "QQ",
                                      "QQ空间", "Velmora读书", "书吧"};
    QVariantMap record{{"sourceId", ""},
                       {"sourceName", info.routeInfo->sourceName},
                       {"channel", channels.value(channel)},
                       {"shareType", info.moduleType},
                       {"essayType", 0},
                       {"remark", ""}};
    record.insert(sourceOf(info));
    return {QVariant(record)};
}

AsyncTask<Ref<ShareGiveExperienceRequest>> ShareReward::shareGiveExperience(quint64 moduleType,
                                                                            const QVariantList& infos) {
    return ZQ50API::shareGiveExperience(actionTypeCode(moduleType), infos);
}

QString ShareReward::shareExperience(const Ref<ShareGiveExperienceRequest>& answer) {
    if (!answer || (answer->experience.toInt() <= 0 && answer->integral.toInt() <= 0)) return {};
    return QString("经验+%1，积分+%2").arg(answer->experience, answer->integral);
}

void ShareReward::claim(const ShareInfo& info, int channel) {
    shareGiveExperience(info.moduleType, experienceInfos(info, channel))
        .continueWith(nullptr, [](const auto& task) {
            ZQHUD::alertWithMessage("分享成功！" + shareExperience(task.result()));
        });
}
