#include "app/BookBar/Square/ZQBookBarHotPostViewController.h"

#include "app/BookBar/Bar/PostWriteBack.h"
#include "app/Shared/Posts/PostRows.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQBookBarHotPostViewController)

namespace {
QVariantMap hotPostParameters(const Ref<ZQ50TableViewCellViewModel>& row) {
    const auto post = refIn<BarPostListModel>(row->model);
    if (post->type == BarPostListModel::ReadingActivity)
        return {{"mediaDigestID", post->mediaDigestId}, {"votePostType", post->type}};
    return {{"firstCellModel", QVariant::fromValue(post)},
            {"resetPraiseAndCommentCommand", QVariant::fromValue(PostWriteBack::commandFor(row))},
            {"comeFromWhere", post->isVote() ? 3 : 2},
            {"votePostType", post->isVote() ? post->type : qint64(BarPostListModel::Ordinary)}};
}
}

void ZQBookBarHotPostViewController::buildData() {
    SquarePage::buildData();
    NotificationCenter::shared().addObserver(this, UserDidLoginNotification,
                                             [this](const Notification&) { loadData({}); });
    mainQueueAfter(0.3, this, [this] { loadData({}); }); // when the page has slid in

    proxy = make<ZQ50TableViewWithSectionProxy>(
        tableView.get(), cellViewModelsOf(squareBusiness.get(), "hotPostDataArray"), 250,
        CellEvent::command(this, [this](const CellEvent& event) { handleTableCellEvent(event); }));
    proxy->showsWholeLists = true;
}

void ZQBookBarHotPostViewController::loadData(const QVariant&) {
    showLoadingWhile(this, squareBusiness->loadHotPosts());
    endRefreshing();
}

void ZQBookBarHotPostViewController::handleTableCellEvent(const CellEvent& event) {
    if (handlePostRowEvent(event) || event.number != CellEvent::Selected) return;
    ZQRoute::route().pushViewWithURL("code://PostContentController",
                                     hotPostParameters(proxy->viewModelAtIndexPath(event.indexPath)));
}

#include "moc_ZQBookBarHotPostViewController.cpp"
