#include "app/BookStore/Channel/ChannelDetailBusiness.h"

#include "app/Services/Following/Notifications.h"
#include "app/ZQ50API/Channel/ChannelActions.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/NSDictionaryObject.h"
#include "platform/core/NotificationCenter.h"

namespace {
using ChannelRow = ZQ50TableViewCellViewModel;

Ref<ChannelRow> headingRow(const QString& title) {
    return ChannelRow::modelWithNib("ChannelHeadingCell", QVariantMap{{"title", title}});
}

CellViewModels rowsAboveArticles(const Ref<ChannelDetailRequest>& detail) {
    CellViewModels rows{ChannelRow::modelWithNib("ChannelHeaderCell", detail)};
    if (!detail->bookLists.isEmpty()) rows << headingRow("书单");
    for (const Ref<ChannelBookList>& list : detail->bookLists)
        rows << ChannelRow::modelWithNib("ChannelBookListCell", list);
    if (!detail->articles.isEmpty()) rows << headingRow("文章");
    return rows;
}

void announceNewChannel(const ChannelList& channel) {
    const QVariantMap news{{"msgId", QString::number(channel.channelId)},
                           {"type", "channel"},
                           {"source", 0},
                           {"title", channel.title},
                           {"subTitle", ""},
                           {"description", channel.descriptionField},
                           {"subDescription", ""},
                           {"icon", channel.icon},
                           {"ownerCustId", channel.ownerCustId},
                           {"contentUrl", ""},
                           {"subId", ""},
                           {"followCount", QString::number(channel.subNumber)}};
    NotificationCenter::shared().post(ZQFollowedChannelSuccess,
                                      NSDictionaryObject::objectWithNSDictionary(news).get(), news);
}
}

AsyncTask<> ChannelDetailBusiness::loadChannelWithID(const QString& channelId, const QVariant& cursor) {
    const auto request = ZQ50API::fetchChannelDetail(channelId, cursor.toLongLong());
    return loadPage(cursor, request, [=, this](const Ref<ChannelDetailRequest>& answer) {
        CellViewModels rows;
        if (cursor.isNull()) rows = rowsAboveArticles(detail = answer);
        QVariant next;
        for (const Ref<ChannelArticle>& article : answer->articles) {
            rows << ChannelRow::modelWithNib("ChannelArticleCell", article);
            next = article->createDate;
        }
        return ListPart::byCursor(rows, answer->hasNext, next);
    });
}

AsyncTask<> ChannelDetailBusiness::setFollowed(const QString& channelId, bool follows) {
    return sendOnce(*this, "follow " + channelId,
                    [&] { return ZQ50API::followChannelWithID(channelId, follows ? "sub" : "unsub"); })
        .then(nullptr, [=, self = QPointer(this)](const Ref<ChannelSubRequest>& answer) {
            NotificationCenter::shared().post(follows ? FollowChannelNotification
                                                      : UnfollowChannelNotification,
                                              self.data(), {{"channelID", channelId}});
            if (follows && answer->channel) announceNewChannel(*answer->channel);
        });
}

bool ChannelDetailBusiness::takeFollowing(const QString& channelId, bool follows) {
    if (!detail || detail->channel->channelId != channelId.toLongLong() || detail->isSub == follows)
        return false;
    detail->isSub = follows;
    detail->channel->subNumber = std::max<qint64>(0, detail->channel->subNumber + (follows ? 1 : -1));
    return true;
}

#include "moc_ChannelDetailBusiness.cpp"
