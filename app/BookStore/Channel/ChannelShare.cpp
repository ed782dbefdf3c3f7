/*
 * Builds what the share popup needs for a channel or for one of its book lists. Both start from
 * the channel's own data; a book list then puts its title, its id and, if it has one, its brief
 * over that.
 */
#include "app/BookStore/Channel/ChannelShare.h"

#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQ50API/Comment/CommentRecords.h"

namespace {
Ref<ShareInfo> shareInfoWithin(const ChannelList& channel, ContentKind moduleType) {
    const auto info = make<ShareInfo>();
    info->moduleType = moduleType;
    // These are what a book list falls back on: without a brief it keeps the channel's summary,
    // and its picture is the channel's icon.
    info->title = channel.title;
    info->summary = channel.descriptionField;
    info->imageURL = channel.icon;
    info->routeInfo->channelID = QString::number(channel.channelId);
    info->routeInfo->targetSource = int(TargetSource::ChannelArticle);
    return info;
}
}

void shareChannel(const ChannelList& channel, UIViewController* page) {
    SharePopupController::shareController().shareWithInfo(shareInfoWithin(channel, ContentKind::Channel),
                                                          page);
}

void shareBookList(const ChannelBookList& list, const ChannelList& channel, UIViewController* page) {
    const auto info = shareInfoWithin(channel, ContentKind::BookList);
    info->title = list.title;
    if (!list.brief.isEmpty()) info->summary = list.brief;
    info->routeInfo->bookListID = list.bookListId;
    SharePopupController::shareController().shareWithInfo(info, page);
}
