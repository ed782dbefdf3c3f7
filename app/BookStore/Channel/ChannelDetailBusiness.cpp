/*
 * Loads a channel's page piece by piece and turns each answer into rows. The first page, asked for
 * with a null cursor, also brings the header and the book lists and is kept as detail; later pages
 * add articles only. The header row shares the detail object, so takeFollowing changes what that
 * row shows once it is updated.
 */
#include "app/BookStore/Channel/ChannelDetailBusiness.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Posting/Arrivals.h"
#include "app/ZQ50API/Channel/ChannelActions.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

namespace {
using ChannelRow = ZQ50TableViewCellViewModel;

Ref<ChannelRow> headingRow(const QString& title) {
    return ChannelRow::modelWithNib("ChannelHeadingCell", QVariantMap{{"title", title}});
}

CellViewModels rowsAboveArticles(const Ref<ChannelDetailRequest>& detail) {
    CellViewModels rows{ChannelRow::modelWithNib("ChannelHeaderCell", detail)};
    rows.first()->isStill = true; // only its button is tapped
    if (!detail->bookLists.isEmpty()) rows << headingRow("书单");
    for (const Ref<ChannelBookList>& list : detail->bookLists)
        rows << ChannelRow::modelWithNib("ChannelBookListCell", list);
    if (!detail->articles.isEmpty()) rows << headingRow("文章");
    // Only the header was added, so there are neither book lists nor articles.
    if (rows.size() == 1)
        rows << ChannelRow::modelWithNib("ChannelEmptyCell", QVariantMap{{"title", "频道里还没有内容"}});
    return rows;
}
}

AsyncTask<> ChannelDetailBusiness::loadChannelWithID(const QString& channelId, const QVariant& cursor) {
    const auto request = ZQ50API::fetchChannelDetail(channelId, cursor.toLongLong());
    return loadPage(cursor, request, [=, this](const Ref<ChannelDetailRequest>& answer) {
        CellViewModels rows;
        // Older pages must not replace detail, as the header row and takeFollowing work on the
        // first answer.
        if (cursor.isNull()) rows = rowsAboveArticles(detail = answer);
        QVariant next;
        const bool isOwn = UserInfo::isMe(answer->channel->ownerCustId);
        for (const Ref<ChannelArticle>& article : answer->articles) {
            if (article->isGuide && isOwn) noteListedGuide(article->title, article->createDate);
            rows << ChannelRow::modelWithNib("ChannelArticleCell", article);
            // After the loop this is the date of the last article, where the next page goes on.
            // Without articles it stays null.
            next = article->createDate;
        }
        return ListPart::byCursor(rows, answer->hasNext, next);
    });
}

bool ChannelDetailBusiness::takeFollowing(const QString& channelId, bool follows) {
    // News that repeats the known state stops here, so one follow is not counted twice.
    if (!detail || detail->channel->channelId != channelId.toLongLong() || detail->isSub == follows)
        return false;
    detail->isSub = follows;
    // Never below zero: a count of 0 stays 0 when the channel is no longer followed.
    detail->channel->subNumber = std::max<qint64>(0, detail->channel->subNumber + (follows ? 1 : -1));
    return true;
}

#include "moc_ChannelDetailBusiness.cpp"
