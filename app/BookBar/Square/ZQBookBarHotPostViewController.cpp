/*
 * Shows the hot posts and loads them again after a login, a deletion or a pull. The rows come from
 * hotPostDataArray of the page's business through a section proxy, which hands the events of its
 * cells back to this controller. A selected post is then opened with a note of where it was opened
 * from.
 */
#include "app/BookBar/Square/ZQBookBarHotPostViewController.h"

#include "app/Links/BarPages.h"
#include "app/Services/Posting/Deletions.h"
#include "app/Shared/Posts/PostRows.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQBookBarHotPostViewController)

namespace {
void openHotPost(const Ref<BarPostListModel>& post) {
    // The first match wins, so a reading activity counts as Elsewhere even if isVote() holds for
    // it too.
    const int from = post->type == BarPostListModel::ReadingActivity ? PostOrigin::Elsewhere
                     : post->isVote()                                ? PostOrigin::Bar
                                                                     : PostOrigin::HotPosts;
    openPostPage({.id = post->mediaDigestId, .kind = post->type, .from = from});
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
    onDeletion(*proxy, [this](int) { loadData({}); });
}

void ZQBookBarHotPostViewController::loadData(const QVariant&) {
    showLoadingWhile(this, squareBusiness->loadHotPosts());
    endRefreshing();
}

void ZQBookBarHotPostViewController::handleTableCellEvent(const CellEvent& event) {
    // The shared handler gets the event first; a selection opens the post only when that handler
    // has left it alone.
    if (!handlePostRowEvent(event) && event.number == CellEvent::Selected)
        openHotPost(refIn<BarPostListModel>(proxy->viewModelAtIndexPath(event.indexPath)->model));
}

#include "moc_ZQBookBarHotPostViewController.cpp"
