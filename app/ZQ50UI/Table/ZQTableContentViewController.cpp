/*
 * Runs the waiting of a paged list. The header and the footer call loadData, the load's task goes
 * to showLoading, and a new begin, an error or the end of the latest task stops both through
 * endRefreshing. A paging business has its begin and hasMoreData copied into the page's own
 * properties, whose observers do the rest. hasMoreData also puts the footer in and takes it out.
 */
#include "app/ZQ50UI/Table/ZQTableContentViewController.h"

#include "app/ZQ50UI/Widgets/BookRefreshHeader.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/NewDay.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"
#include "platform/ui/Look.h"
#include "platform/ui/components/LoadMoreFooter.h"
#include "platform/ui/components/RefreshHeader.h"

REGISTER_CLASS(ZQTableContentViewController)

namespace {
LoadMoreFooter* footerOf(const Ref<UITableView>& table) {
    return table ? LoadMoreFooter::of(table.get()) : nullptr;
}
}

// The table may be held elsewhere and outlive the page, so it is left without delegate and data
// source.
ZQTableContentViewController::~ZQTableContentViewController() {
    if (!tableView) return;
    tableView->setDelegate(nullptr);
    tableView->setDataSource(nullptr);
}

void ZQTableContentViewController::buildData() {
    ZQViewController::buildData();
    if (!tableView) LogWarning("是否忘记指定UITableView实例");
    const auto paging = qobject_cast<ZQSupportPagingBusiness*>(business.get());
    if (!paging) return;
    connect(paging, &ZQSupportPagingBusiness::beginChanged, this, [=, this] { setBegin(paging->begin()); });
    connect(paging, &ZQSupportPagingBusiness::hasMoreDataChanged, this,
            [=, this] { setHasMoreData(paging->hasMoreData()); });
}

void ZQTableContentViewController::buildUI() {
    ZQViewController::buildUI();
    if (tableView) tableView->setBackgroundColor(Look::background());
    // Settings made earlier are undone here, so a subclass turns the accessories on after calling
    // this method.
    setHasMoreData(false);
    setEnableRefreshAccessory(false);
    setEnableLoadMoreAccessory(false);
    observe(this, "begin", this, [this](const QVariant& cursor) {
        if (cursor.isNull()) return;
        endRefreshing();
        if (LoadMoreFooter* footer = footerOf(tableView)) footer->setFailed(false);
    });
    observe(this, "error", this, [this](const QVariant&) {
        if (!error()) return;
        // The footer is marked as failed if it was the one waiting, which has to be read before
        // endRefreshing ends that state.
        if (LoadMoreFooter* footer = footerOf(tableView)) footer->setFailed(footer->isRefreshing());
        endRefreshing();
    });
    NotificationCenter::shared().addObserver(this, NewDayNotification, [this](const Notification&) {
        const auto* field = qobject_cast<UIView*>(UIResponder::firstResponder());
        // A reload could take away the field that somebody is writing in, so it is left out then.
        const bool isWrittenIn = tableView && field && field->isDescendantOf(tableView.get());
        if (tableView && !isWrittenIn) tableView->reloadData(); // "今天" is another day
    });
    observe(this, "hasMoreData", this, [this](const QVariant&) { followHasMoreData(); });
    if (tableView)
        connect(tableView.get(), &UIScrollView::contentOffsetChanged, this, [this] { loadIfOutdated(); });
}

void ZQTableContentViewController::buildAccessbility() {
    ZQViewController::buildAccessbility();
    if (tableView) tableView->accessibilityLabel = "tableView";
}

void ZQTableContentViewController::showLoading(const AsyncTask<>& task) {
    const RefreshHeader* header = tableView ? RefreshHeader::of(tableView.get()) : nullptr;
    const LoadMoreFooter* footer = tableView ? LoadMoreFooter::of(tableView.get()) : nullptr;
    const bool isShown = (header && header->isRefreshing()) || (footer && footer->isRefreshing());
    if (!isShown) showLoadingWhile(this, task);
    // Remembered so that an older task can't end a newer wait: when A is followed by B, the end of
    // A changes nothing and the end of B stops the header and the footer.
    lastLoad = task;
    task.continueWith(this, [this](const AsyncTask<>& ended) {
        if (ended == lastLoad) endRefreshing();
    });
}

void ZQTableContentViewController::endRefreshing() {
    if (!tableView) return;
    if (RefreshHeader* header = RefreshHeader::of(tableView.get())) header->endRefreshing();
    if (LoadMoreFooter* footer = LoadMoreFooter::of(tableView.get())) footer->endRefreshing();
}

bool ZQTableContentViewController::isReadOn() {
    // True once the footer has asked for a page and the list is scrolled by more than the table's
    // height: at a height of 600, an offset of 601 counts and 600 does not.
    return hasLaterPages && tableView && tableView->contentOffset().y() > tableView->height();
}

void ZQTableContentViewController::followHasMoreData() {
    // Adding or removing the footer may move the list, so the offset is kept and put back.
    const QPointF offset = tableView ? tableView->contentOffset() : QPointF();
    setEnableLoadMoreAccessory(hasMoreData());
    if (tableView) tableView->setContentOffset(offset);
}

void ZQTableContentViewController::setEnableRefreshAccessory(bool enabled) {
    refreshes = enabled;
    if (!tableView) return;
    if (RefreshHeader* header = RefreshHeader::of(tableView.get())) header->removeFromSuperview();
    if (enabled) buildUI_AddRefreshAccessory();
}

void ZQTableContentViewController::buildUI_AddRefreshAccessory() {
    // The header keeps this block, so the page is held by a QPointer, which is null once the page
    // is gone.
    tableView->addSubview(make<RefreshHeader>([page = QPointer(this)] {
        if (page) page->loadData({});
    }));
    configRefreshHeader();
}

void ZQTableContentViewController::configRefreshHeader() {
    RefreshHeader* header = tableView ? RefreshHeader::of(tableView.get()) : nullptr;
    if (!header) return;
    showTurningBook(*header);
}

void ZQTableContentViewController::setEnableLoadMoreAccessory(bool enabled) {
    loadsMore = enabled;
    if (!tableView) return;
    // One that is there already stays, as good as new: a list that is under way does not stumble.
    if (LoadMoreFooter* footer = LoadMoreFooter::of(tableView.get()))
        return enabled ? footer->endRefreshing() : footer->removeFromSuperview();
    if (!enabled) return;
    const auto footer = make<LoadMoreFooter>([page = QPointer(this)] {
        if (!page) return;
        page->hasLaterPages = true;
        // begin is read when the footer asks, so it is the latest cursor and not the one from when
        // the footer was made.
        page->loadData(QVariant(page->begin()));
    });
    footer->setFont(UIFont::fontWithName("FZLTHK--GBK1-0", 14));
    tableView->addSubview(footer);
}

#include "moc_ZQTableContentViewController.cpp"
