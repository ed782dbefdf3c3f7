/*
 * Builds the table rows of a user's page from two requests in a row: one batch for the book, the
 * plans and the channel, then the first page of publications. The batch leaves its rows in
 * upperRows, and takePublications picks them up when the publications arrive, so both parts appear
 * together. Later pages skip the batch and go on from the creation date of the last publication.
 * Which cell a publication gets is decided by cellNameFor alone.
 */
#include "app/UserCenter/Theirs/ZQPublishArticleAndPostBusiness.h"

#include "app/UserCenter/Theirs/OtherCenterCells.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQ50API/People/OtherCenter.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQ50API/SelfType.h"

namespace {
// Used both as the size asked for and as the test for a further page, so the two can't drift
// apart.
constexpr int publicationsPerPage = 10;

Ref<ZQ50TableViewCellViewModel> groupHeader(OtherUserCenterHeaderCell::Group group) {
    const auto row = ZQ50TableViewCellViewModel::modelWithNib("OtherUserCenterHeaderCell", int(group));
    // Only the headers that lead to a page of their own react to a tap, matching openGroup in the
    // controller.
    row->isStill = group != OtherUserCenterHeaderCell::Reading && group != OtherUserCenterHeaderCell::Channel;
    return row;
}

// Each part of the batch may be null on its own; its group is then left out, header included, and
// the others still show.
CellViewModels rowsAbovePublications(const OtherCenterRequest& parts) {
    CellViewModels rows;
    const auto book = parts.readingBookRequest ? parts.readingBookRequest->bookInfoModel : nullptr;
    // Without a sale id the book couldn't be offered when tapped, so it gets no row.
    if (book && !book->saleId.isEmpty())
        rows << groupHeader(OtherUserCenterHeaderCell::Reading)
             << ZQ50TableViewCellViewModel::modelWithNib("OtherUserCenterCell_LeftImage_Book", book);

    const auto plans = parts.planListRequest ? parts.planListRequest->myPlanList : QList<Ref<PlanDetail>>();
    if (!plans.isEmpty()) rows << groupHeader(OtherUserCenterHeaderCell::Plans);
    for (qsizetype index = 0; index < plans.size(); ++index) {
        // Each plan is told its place before its row is made: three plans get the indexes 0, 1 and
        // 2, each with a count of 3.
        plans[index]->planIndex = index;
        plans[index]->allPlanCount = plans.size();
        rows << ZQ50TableViewCellViewModel::modelWithNib("OtherCenterPlanCell", plans[index]);
    }

    const auto channel = parts.channelInfoRequest ? parts.channelInfoRequest->channelInfoModel : nullptr;
    if (channel && !channel->_id.isEmpty())
        rows << groupHeader(OtherUserCenterHeaderCell::Channel)
             << ZQ50TableViewCellViewModel::modelWithNib("OtherUserCenterCell_LeftImage_Channel", channel);
    return rows;
}

auto publicationsAt(const QString& selfType, const QVariant& cursor, const QString& pubId) {
    return ZQ50API::fetchPublishArticleAndPostWithSelfType(selfType, cursor.toString(), pubId,
                                                           QString::number(publicationsPerPage));
}
}

QString ZQPublishArticleAndPostBusiness::cellNameFor(const Publication& publication) {
    if (const auto* article = qobject_cast<const PublishArticleModel*>(&publication)) {
        // An article without a picture gets the plain text cell whatever its kind; the kind only
        // chooses between a small and a big picture.
        if (article->pic1Path.isEmpty()) return "OtherUserCenterCell_TitleDesc";
        return article->newType == ArticleKind::BookGuide ? "OtherUserCenterCell_LeftImage"
                                                          : "OtherUserCenterCell_BigImage";
    }
    const auto* post = qobject_cast<const PublishPostModel*>(&publication);
    if (!post) return {};
    // The order matters: a vote or an activity that also has pictures keeps its special cell, as
    // pictures are looked at last.
    if (post->postType == BarPostListModel::WordVote) return "OtherUserCenterCell_WordVote";
    if (post->postType == BarPostListModel::ImageVote) return "OtherUserCenterCell_ImageVote";
    if (post->planActivityInfo) return "OtherUserCenter_ActivityCell";
    if (post->smallPic1Path.isNull()) return "OtherUserCenterCell_TitleDesc";
    // The third picture decides: a post with one or two gets the single picture cell, a post with
    // three the cell for several.
    return post->smallPic3Path.isNull() ? "OtherUserCenterCell_LeftImage_Post"
                                        : "OtherUserCenterCell_MoreImage";
}

AsyncTask<> ZQPublishArticleAndPostBusiness::fetchPublishArticleAndPost(const QString& selfType,
                                                                        const QVariant& createDateLong,
                                                                        const QString& pubId) {
    return takePublications(selfType, createDateLong, publicationsAt(selfType, createDateLong, pubId));
}

AsyncTask<> ZQPublishArticleAndPostBusiness::loadCenterOf(const QString& pubId,
                                                          const QVariant& createDateLong) {
    // A cursor means a later page, where the upper rows are already in the table.
    if (!createDateLong.isNull()) return fetchPublishArticleAndPost("1", createDateLong, pubId);
    const auto batch =
        ask(ZQ50API::getReadingBookAndPlanAndChannel(ZQ50API::otherCenterBatch(pubId)), "batch");
    return takePublications(
        "1", {}, batch.continueWith(this, [=, this](const AsyncTask<Ref<OtherCenterRequest>>& parts) {
            // A cancelled batch stops here, leaving upperRows alone and asking for no
            // publications.
            if (parts.isCancelled()) return AsyncTask<Answer>::cancelled();
            // A failed batch costs only the upper rows; the publications are still asked for, so
            // the page isn't lost with it.
            upperRows = parts.succeeded() ? rowsAbovePublications(*parts.result()) : CellViewModels();
            return ask(publicationsAt(SelfType::other, {}, pubId), "batch");
        }));
}

AsyncTask<> ZQPublishArticleAndPostBusiness::takePublications(const QString& selfType, const QVariant& cursor,
                                                              const AsyncTask<Answer>& request) {
    return loadPage(cursor, request, [=, this](const Answer& answer) {
        // Taken out and emptied in one step, so that the upper rows go into one page only and the
        // next starts without them.
        CellViewModels rows = std::exchange(upperRows, {});
        // The header belongs above the first publication, so later pages don't repeat it, and a
        // user who has published nothing gets none.
        if (cursor.isNull() && selfType == SelfType::other && !answer->publishList.isEmpty())
            rows << groupHeader(OtherUserCenterHeaderCell::Publications);
        QVariant last;
        for (const auto& publication : answer->publishList) {
            publication->selfType = selfType;
            publication->userInfo = answer->userInfo;
            // Moved on even for a publication without a cell, so the next page starts after it
            // too.
            last = publication->createDateLong;
            if (const QString cell = cellNameFor(*publication); !cell.isNull())
                rows << ZQ50TableViewCellViewModel::modelWithNib(cell, publication);
        }
        // Counts what the server sent, not the rows, which may include headers or lack unknown
        // kinds. Ten publications promise another page, seven end the list; with exactly twenty in
        // all, a third, empty page ends it.
        return ListPart::byCursor(rows, answer->publishList.size() >= publicationsPerPage, last);
    });
}

#include "moc_ZQPublishArticleAndPostBusiness.cpp"
