/*
 * Loads a bar's posts and turns them into table rows, with pinned posts in a row type of their
 * own. Each load takes the cursor of the page before; a null cursor asks for the first page. The
 * server's time from the last answer is kept in systemDate and goes out with later pages.
 */
#include "app/BookBar/Bar/BarPostListBusiness.h"

#include "app/Shared/Posts/PostRows.h"
#include "app/ZQ50API/Post/PostActions.h"
#include "platform/core/Log.h"

namespace {
CellViewModels rowsOfBarPosts(const QList<Ref<BarPostListModel>>& posts, bool isFirstPage) {
    CellViewModels rows;
    int pinned = 0;
    for (const Ref<BarPostListModel>& post : posts) {
        const bool isPinned = post->deeds->isTop();
        // True for at most one post: the first of the first page, and only if no pinned row stands
        // before it.
        post->isFirstNormalPostCell = isFirstPage && rows.isEmpty() && !isPinned;
        rows << (isPinned ? pinnedPostRow(post) : postRow(post));
        pinned += isPinned;
    }
    // Counts on pinned posts leading the list: with three of them, posts[2] is the last pinned one
    // and gets the line.
    if (pinned > 0) posts[pinned - 1]->isShowLineView = true;
    return rows;
}
}

AsyncTask<> BarPostListBusiness::loadDataWithBarId(const QString& barId, const QString& objectId,
                                                   const QVariant& lastModifiedDateMsec) {
    constexpr int pageSize = 50;
    const bool isFirstPage = lastModifiedDateMsec.isNull();
    const QVariant lastVisit = isFirstPage || systemDate().isNull() ? QVariant() : systemDate().toLongLong();
    const auto read = [this, isFirstPage](const Ref<BarPostListWrapModel>& answer) {
        const auto& posts = answer->articleList;
        if (!answer->systemDate.isNull()) setSystemDate(answer->systemDate);
        // A full page of 50 means that more may follow, while 49 ends the list. An empty page has
        // no last post, hence the null cursor.
        return ListPart::byCursor(rowsOfBarPosts(posts, isFirstPage), posts.size() >= pageSize,
                                  posts.isEmpty() ? QVariant() : posts.last()->lastModifiedDateMsec);
    };
    return loadPage(lastModifiedDateMsec,
                    ZQ50API::fetchBookBarPostList(barId, objectId, lastModifiedDateMsec, lastVisit), read)
        .continueWithError(this, [](const AsyncTask<>& load) {
            if (load.error()) LogDebug("吧贴子列表请求失败--- > %1", load.error());
        });
}

#include "moc_BarPostListBusiness.cpp"
