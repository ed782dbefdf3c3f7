/*
 * Loads lists of activities page by page and makes a card row of each. The user's own list counts
 * pages, a column's list counts posts, so the cursor means something different in each. Both hand
 * loadPage a function that turns the answer into rows and tells whether more may follow.
 */
#include "app/ReadingActivity/Mine/MyActivityListBusiness.h"

#include "app/ZQ50API/Activity/ActivityActions.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

namespace {
constexpr int activitiesAPage = 10;

Ref<ZQ50TableViewCellViewModel> cardOfActivity(const Ref<Activitylist>& activity) {
    return ZQ50TableViewCellViewModel::modelWithNib("MyAcitvityListCell", activity);
}
}

AsyncTask<> MyActivityListBusiness::getMyActivityListWithPage(const QVariant& cursor) {
    // The cursor counts from 0 and the request from 1: an empty cursor asks for page 1.
    const auto request = ZQ50API::fetchMyActivityListWithPage(QString::number(cursor.toInt() + 1),
                                                              QString::number(activitiesAPage));
    return loadPage(cursor, request, [](const Ref<ActivityListRequest>& answer) {
        CellViewModels rows;
        for (const Ref<Activitylist>& activity : answer->activityList)
            rows << cardOfActivity(activity);
        // Ten rows suggest another page; seven mean this was the last.
        return ListPart::byNumber(rows, rows.size() >= activitiesAPage);
    });
}

AsyncTask<> MyActivityListBusiness::fetchMoreFeatureWithBookCode(const QString& columnCode,
                                                                 const QVariant& cursor) {
    const int start = cursor.toInt();
    const auto request = ZQ50API::fetchMoreFeatureActivityListWith(columnCode, {start, activitiesAPage - 1});
    return loadPage(cursor, request, [this, start](const Ref<ActivityListWrap>& answer) {
        setVcTitle(answer->name);
        CellViewModels rows;
        for (const Ref<BarPostListModel>& post : answer->activityList)
            if (post->planActivityInfo) rows << cardOfActivity(post->planActivityInfo);
        // Counts the posts received, not the rows: from 10, ten posts of which two have no
        // activity give eight rows, yet the next start is 20. An empty answer leaves next at start
        // and ends the paging, whatever the total says.
        const qint64 next = start + answer->activityList.size();
        return ListPart::byCursor(rows, next > start && next < answer->total, next);
    });
}

#include "moc_MyActivityListBusiness.cpp"
