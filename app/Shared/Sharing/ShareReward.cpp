/*
 * Reports a share to the server and words the answer for the user. claim runs the whole path:
 * experienceInfos fills a common record and lets sourceOf replace the fields that depend on the
 * content, shareGiveExperience sends it under a code for the kind, and shareExperience turns the
 * answer into text. The record reads sourceName and summary from the route, so these have to be
 * set before claim is called.
 */
#include "app/Shared/Sharing/ShareReward.h"

#include "app/Shared/Sharing/ShareInfo.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"

#include <QUrlQuery>

namespace {
// What differs from the usual record.
QVariantMap sourceOf(const ShareInfo& info) {
    const ZQRouteInfo& route = *info.routeInfo;
    switch (info.moduleType) {
    case ContentKind::Book:
        return {{"sourceId", route.saleOrProductID}, {"essayType", route.mediaID.toLongLong()}};
    case ContentKind::Passage:
    case ContentKind::Note:
        return {{"sourceId", route.saleOrProductID}, {"sourceName", route.summary}};
    case ContentKind::Channel:
        return {{"sourceId", route.channelID}};
    case ContentKind::BookList:
        return {{"sourceId", route.bookListID}};
    case ContentKind::ChannelArticle:
        return {{"sourceId", route.digestID},
                {"essayType", int(TargetSource::ChannelArticle)},
                {"remark", route.channelID}};
    case ContentKind::DiscoverArticle:
        return {{"sourceId", route.digestID}, {"essayType", int(TargetSource::EarlyChapters)}};
    case ContentKind::WebPage:
        // The id is taken from the page's own address: one ending in "?stId=42" gives "42", one
        // without stId gives an empty id.
        return {{"sourceId", QUrlQuery(QUrl(route.pageURL)).queryItemValue("stId", QUrl::FullyDecoded)},
                {"remark", route.pageURL}};
    case ContentKind::Bar:
        return {{"sourceId", route.barID}};
    case ContentKind::Post:
        return {{"sourceId", route.digestID}};
    case ContentKind::BookGift:
        return {{"sourceId", route.mediaPacketId},
                {"sourceName", route.sendBookSyncInfo},
                {"essayType", route.sendBooksCount}};
    case ContentKind::GuideArticle:
        // Replaces shareType too, so a guide is reported as a channel article and only essayType
        // tells the two apart.
        return {{"sourceId", route.digestID},
                {"essayType", int(TargetSource::BookGuide)},
                {"shareType", int(ContentKind::ChannelArticle)}};
    // Nothing to replace: the common record goes out as it is.
    default:
        return {};
    }
}

QString actionTypeCode(ContentKind moduleType) {
    switch (moduleType) {
    case ContentKind::BookList:
    case ContentKind::ChannelArticle:
    case ContentKind::DiscoverArticle:
    case ContentKind::Post:
    case ContentKind::GuideArticle:
        return "FXYPTZ/WZ/SD";
    case ContentKind::Channel:
    case ContentKind::Bar:
        return "FXYGB/PD";
    case ContentKind::Book:
        return "FXYBS";
    default:
        return "";
    }
}
}

QVariantList ShareReward::experienceInfos(const ShareInfo& info, ShareChannel channel) {
    // Indexed by the channel's number, so the order must follow ShareChannel. A number outside the
    // list gives an empty name.
    static const QStringList channels{"微信",   "微信朋友圈",  "新浪微博", "QQ",
                                      "QQ空间", "Velmora读书", "书吧"};
    QVariantMap record{{"sourceId", ""},
                       {"sourceName", info.routeInfo->sourceName},
                       {"channel", channels.value(int(channel))},
                       {"shareType", quint64(info.moduleType)},
                       {"essayType", 0},
                       {"remark", ""}};
    // Values in the inserted map win over those already there. For a book, essayType changes from
    // 0 to the number in mediaID, while sourceName stays.
    record.insert(sourceOf(info));
    return {QVariant(record)};
}

AsyncTask<Ref<ShareGiveExperienceRequest>> ShareReward::shareGiveExperience(ContentKind moduleType,
                                                                            const QVariantList& infos) {
    return ZQ50API::shareGiveExperience(actionTypeCode(moduleType), infos);
}

QString ShareReward::shareExperience(const Ref<ShareGiveExperienceRequest>& answer) {
    // One positive value is enough: 5 and 0 give "经验+5，积分+0", while 0 and 0 give an empty text.
    // Text that is no number counts as 0.
    if (!answer || (answer->experience.toInt() <= 0 && answer->integral.toInt() <= 0)) return {};
    return QString("经验+%1，积分+%2").arg(answer->experience, answer->integral);
}

void ShareReward::claim(const ShareInfo& info, ShareChannel channel) {
    // The record is built before the request starts and the continuation captures nothing, so the
    // info need not outlive this call.
    shareGiveExperience(info.moduleType, experienceInfos(info, channel))
        .continueWith(nullptr, [](const auto& task) {
            ZQHUD::alertWithMessage("分享成功！" + shareExperience(task.result()));
        });
}
