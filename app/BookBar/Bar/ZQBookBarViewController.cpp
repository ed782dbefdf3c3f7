/*
 * Shows a bar: its picture, header and posts, with buttons to share and publish. reload is the
 * centre: it loads the bar's details, hands them through showBar to the header, BarMembership and
 * BarPublishing, and then loads the first page of posts. Failures that mean there is no bar go to
 * showMissingBar, which may lead to creating one. Scrolling moves the picture and tints the
 * navigation bar, and a long pull reloads. A post pinned or unpinned elsewhere makes the list out
 * of order, which is checked on the change itself and when the page appears.
 */
#include "app/BookBar/Bar/ZQBookBarViewController.h"

#include "app/BookBar/Bar/BarLinks.h"
#include "app/BookBar/Books/BarBookController.h"
#include "app/BookBar/Create/SelectImageController.h"
#include "app/BookBar/Post/NewPostDetailController.h"
#include "app/Links/BarPages.h"
#include "app/Links/UserPages.h"
#include "app/Services/Posting/Deletions.h"
#include "app/Shared/Posts/PostRows.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Category/UIView/ZQBorder.h"
#include "app/ZQFramework/Controller/ZQNavigationBarBackground.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(ZQBookBarViewController)

namespace {
const QString removedBarText = "该吧已经被转移到火星，无法被地球人看到";
constexpr double barAreaHeight = ZQNavigationBarBackground::barAreaHeight;

// An answer without a bar becomes an error, so that the code behind it can rely on having one.
AsyncTask<Ref<BarDetailInfoModel>> barOrServerFault(const Ref<BarDetailInfoModel>& bar) {
    using Task = AsyncTask<Ref<BarDetailInfoModel>>;
    return bar ? Task::withValue(bar) : Task::withError({ZQAPI::domain, 200, "服务器错误"});
}
}

Schemes ZQBookBarViewController::schemes() const {
    // Each parameter is optional because a page can be opened by a bar's id or by a book's
    // objectID alone; showBar then fills in barID from the answer.
    return {{"barID", {Scheme::Optional, "NSString"}},
            {"objectID", {Scheme::Optional, "NSString"}},
            {"comeFromWhere", {Scheme::Optional, "NSUInteger"}},
            {"barName", {Scheme::Optional, "NSString"}}};
}

void ZQBookBarViewController::buildData() {
    // Both names now stand for one object, so the details asked for through business and the posts
    // loaded through postsBusiness share its state.
    business = postsBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->delegate = this;
    dropDeleted(*this);
    headerView = UINib::view<BarHeaderView>("BarHeaderView");
    // Needs the header first, for its join button. followNews comes last, as it connects to the
    // header and to membership.
    membership = make<BarMembership>(*this, headerView->joinButton);
    publishing->objectID = objectID;
    followNews();
}

void ZQBookBarViewController::followNews() {
    connect(this, &ZQViewController::errorChanged, this, &ZQBookBarViewController::tintNavigationBar);
    connect(headerView.get(), &BarHeaderView::tapped, this, &ZQBookBarViewController::handleHeaderEvent);
    connect(membership.get(), &BarMembership::applied, this, &ZQBookBarViewController::showHeader);
    connect(publishing.get(), &BarPublishing::published, this, [this] {
        // Whatever was published, the list is loaded anew; who had quit before is then announced
        // as a member.
        reload();
        membership->joinBarSuccessNotification();
    });
    auto& center = NotificationCenter::shared();
    center.addObserver(this, UserDidLoginNotification, [this](const Notification&) { loadSilently(); });
    // An activity is reported by notification rather than by a task, so it is passed on as the
    // same signal and gets the same reload.
    center.addObserver(this, PostActivitySuccessNotification,
                       [this](const Notification&) { emit publishing->published(); });
    center.addObserver(this, CreateBarSuccessNotification, [this](const Notification& note) {
        const auto* created = qobject_cast<BarNotificationModel*>(note.object);
        // Concerns a page that was opened for a book and has found no bar yet. A bar created for
        // another book, or news without a record, changes nothing here.
        if (!detailInfoModel && created && !objectID.isEmpty() && created->bookID == objectID) reload();
    });
}

void ZQBookBarViewController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    buildBarButtons();
    topImageView->placeAbove(*tableView);
    // Called once by hand, so that picture and navigation bar are right before the first scroll.
    scrollViewDidScroll(tableView.get());
    pictureTap->setEnabled(false); // until it is known whose bar this is
    topImageView->addGestureRecognizer(pictureTap);
    reload();
}

void ZQBookBarViewController::buildBarButtons() {
    // coming is captured by reference and used at each press, so it must be a member of the page
    // and not a local variable.
    const auto item = [this](const QString& image, const QString& name, Subscription& coming, Block act) {
        const auto made = itemWithImageName(image, this, [this, &coming, act] {
            coming.cancel(); // of quick presses the last one counts
            coming = mainQueueAfter(0.2, this, act);
        });
        made->view()->accessibilityLabel = name;
        return made;
    };
    navigationItem()->setRightBarButtonItems(
        {spacer(), item("icon_share", "分享", comingShare, [this] { share(); }),
         item("publish", "发贴", comingPublication, [this] { publishing->publishPost(); })});
    // Stays so until showBar has a bar to share or to publish in.
    enableBarButtons(false);

    const auto back = itemWithImageName("icon_back");
    back->setTarget(this, [this](UIBarButtonItem*) { ZQRoute::route().popView(this); });
    back->view()->accessibilityLabel = "返回";
    navigationItem()->setLeftBarButtonItems({spacer(), back});
}

void ZQBookBarViewController::enableBarButtons(bool isEnabled) {
    // The cast leaves out the spacer and whatever else is no button.
    for (const Ref<UIBarButtonItem>& item : navigationItem()->rightBarButtonItems())
        if (auto* button = qobject_cast<UIButton*>(item->view().get())) button->setEnabled(isEnabled);
}

void ZQBookBarViewController::viewWillAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewWillAppear(animated);
    if (detailInfoModel) showHeader(); // folded again
    // While the page was covered, reorder did nothing for it, so a change of pins is caught up
    // with here.
    if (isOutOfOrder()) reload();
    // Asked at each appearance, since the user may have joined or quit on another page.
    membership->check(barID);
}

void ZQBookBarViewController::viewDidAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewDidAppear(animated);
    publishing->pageDidAppear();
}

void ZQBookBarViewController::viewWillDisappear(bool animated) {
    ZQTableContentWithProxyViewController::viewWillDisappear(animated);
    // The flag is shared by all bars and stored, so without this the next bar would open unfolded.
    BarHeaderView::setUnflod(false);
    comingRefresh.cancel();
}

// Loading

void ZQBookBarViewController::loadData(const QVariant& cursor) {
    // A null cursor also gives 0. Both mean the start of the list and load the bar's details too;
    // other cursors fetch just the next posts.
    if (cursor.toLongLong() == 0) return reload();
    showLoading(postsBusiness->loadDataWithBarId(barID, objectID, cursor));
}

void ZQBookBarViewController::reload() {
    const auto bar = detailBusiness->loadDataWithBarId(barID, objectID).then(this, &barOrServerFault);
    // The posts wait for the bar, since a page opened by objectID learns its barID only in
    // showBar. If the details fail or are cancelled, no posts are asked for.
    const auto whole = business->askForContent(bar).continueWith(this, [this](const auto& detail) {
        if (detail.error()) showMissingBar(detail.takeError().code);
        if (!detail.succeeded()) return detail.withoutValue();
        showBar(detail.result());
        return loadBarPost();
    });
    // The cover spans both requests, the details and the first posts.
    coverScreenWhile(this, whole);
}

AsyncTask<> ZQBookBarViewController::loadBarPost() {
    return postsBusiness->loadDataWithBarId(barID, objectID, {}).then(this, [this](Nothing) {
        const bool hasPosts = !postsBusiness->model().value<CellViewModels>().isEmpty();
        // A bar without posts gets a footer in their place; otherwise an empty view removes that
        // footer again.
        tableView->setTableFooterView(hasPosts ? make<UIView>() : UINib::view("BarFirstPostFooter"));
        followPins();
        if (isReadOn()) scrollToFirstRow();
    });
}

bool ZQBookBarViewController::isReadOn() {
    // True when the header has scrolled away under the navigation bar. With a header of 300 and a
    // bar area of 64, say, that is beyond an offset of 236.
    return tableView->contentOffset().y() > headerView->height() - barAreaHeight;
}

void ZQBookBarViewController::scrollToFirstRow() {
    // The new rows must be laid out first, or contentSize would still be that of the old list.
    tableView->layoutIfNeeded();
    // The furthest offset the list allows. With content of 2000 in a table of 800 it is 1200, so a
    // target of 236 stands. With content of 500 and a top inset of 200 it is max(-300, -200) =
    // -200, and the list rests at its top.
    const double lowest =
        std::max(tableView->contentSize().height() - tableView->height(), -tableView->contentInset().top());
    tableView->setContentOffset({0, std::min(headerView->height() - barAreaHeight, lowest)}, false);
}

void ZQBookBarViewController::showBar(const Ref<BarDetailInfoModel>& bar) {
    // Set first, because showTitle and showHeader below read it.
    detailInfoModel = bar;
    if (barID.isEmpty()) barID = bar->barId;
    enableBarButtons(true);
    showTitle();
    showHeader();
    topImageView->setImageWithURL(bar->barImgUrl, UIImage::imageNamed("logo-pd-750x500"));
    // Must precede isBarManager, which looks at the bar given here. Only the master may tap the
    // picture to change it.
    membership->setBar(bar, objectID);
    pictureTap->setEnabled(membership->isBarManager());
    publishing->barID = barID;
    // Clears the code of an earlier failed load; mayPublish would otherwise still offer to create
    // the bar.
    publishing->errorBarInfoCode = 0;
    // Reset as it is read, so a later reload passes Elsewhere, for which enter does nothing, and
    // does not open the publishing page again. It comes last, as enter relies on barID and the
    // code above.
    publishing->enter(BarEntry(std::exchange(comeFromWhere, 0)));
}

void ZQBookBarViewController::showMissingBar(int code) {
    if (code != BarPublishing::Missing && code != BarPublishing::Removed) return; // it is still there
    enableBarButtons(false);
    publishing->errorBarInfoCode = code;
    // With this code set, mayPublish refuses, so no menu of posts appears: a guest is led to the
    // login page, others to creating the bar.
    if (code == BarPublishing::Missing) publishing->publishPost();
    if (code == BarPublishing::Removed) ZQHUD::alertWithMessage(removedBarText);
}

void ZQBookBarViewController::showTitle() {
    const auto title = UINib::view<CustomButtonView>("CustomButtonView");
    // Without a name or a book the title is plain text: it has no arrow and its button is off.
    const bool leadsToBooks = !shownName().isEmpty() && detailInfoModel->hasBook == "1";
    title->delegate = this;
    title->normalTitle = shownName();
    title->customFont = UIFont::systemFontOfSize(16);
    if (leadsToBooks) title->normalImage = UIImage::imageNamed("top-arrw");
    title->myButton->setEnabled(leadsToBooks);
    // The button is disabled for a plain title too, which must still be white.
    title->myButton->setTitleColor(Qt::white, UIControl::Disabled);
    title->updateLayoutSubViews();
    navigationItem()->setTitleView(title);
}

void ZQBookBarViewController::showHeader() {
    headerView->setModel(detailInfoModel);
    // Depends on the texts just set, above all on the brief being folded or not, so it is measured
    // after setModel and before the table gets the header.
    headerView->setHeight(autoGetHeightWithFiexedViewWidth(headerView.get(), view()->width()));
    tableView->setTableHeaderView(headerView);
}

void ZQBookBarViewController::showPromptViewForPromptType(int code) {
    ZQTableContentWithProxyViewController::showPromptViewForPromptType(code);
    const bool hasNoBar = code == BarPublishing::Missing || code == BarPublishing::Removed;
    // A title view left from an earlier load would hide the plain title set below.
    if (hasNoBar) navigationItem()->setTitleView(nullptr);
    setTitle(hasNoBar || barName.isEmpty() ? "书吧详情" : barName); // unless a bar's own title shows
}

ZQPromptMetadata ZQBookBarViewController::promptMetadataForError(int code) {
    // An empty list gets the picture without words. Codes not in this map get a default prompt.
    static const QMap<int, QString> texts{
        {emptyResult, {}}, {BarPublishing::Missing, "吧不存在"}, {BarPublishing::Removed, removedBarText}};
    return texts.contains(code) ? ZQPromptMetadata{"blank_shuba", texts[code]} : ZQPromptMetadata();
}

// The picture takes the place of a refresh header.

void ZQBookBarViewController::scrollViewDidScroll(UIScrollView* list) {
    topImageView->followOffset(list->contentOffset().y());
    tintNavigationBar();
}

// The picture may shine through the bar; the button on it, and posts, would make title and icons unreadable.
void ZQBookBarViewController::tintNavigationBar() {
    // In the list's coordinates the header begins at 0 and the picture lies above it, at negative
    // values. If the button's top is at -20 and the bar area is 64 high, the tint holds for
    // offsets below -84; a button wholly inside the header makes the limit 0 - 64.
    const double endOfPicture = std::min(0.0, headerView->joinButton->frame().top());
    const bool liesOnPicture = !error() && tableView->contentOffset().y() < endOfPicture - barAreaHeight;
    if (UIView* bar = navigationBarBackground())
        bar->setBackgroundColor(liesOnPicture ? QColor::fromRgbF(0, 0, 0, 0.6)
                                              : ZQNavigationBarBackground::color);
}

void ZQBookBarViewController::scrollViewDidEndDragging(UIScrollView* list, bool) {
    constexpr double pullThatRefreshes = 80;
    // Offsets are negative above the header. With a resting height of 200, an offset of -280 does
    // nothing and -281 refreshes.
    if (list->contentOffset().y() >= -(BarTopImageView::restingHeight() + pullThatRefreshes)) return;
    comingRefresh.cancel();
    // Runs after the drag has been dealt with. Held in comingRefresh, so that leaving the page can
    // cancel it.
    comingRefresh = mainQueueAfter(0, this, [this] { reload(); });
}

// Taps

void ZQBookBarViewController::handleHeaderEvent(BarHeaderView::Event event) {
    switch (event) {
    case BarHeaderView::Apply:
        return membership->applyForBarManager();
    case BarHeaderView::Master:
        return openPersonalPage(detailInfoModel->userBaseInfo->pubCustId);
    case BarHeaderView::Members:
        return openMembersPage(barID);
    case BarHeaderView::Fold:
        // The header has already turned the flag round; setting it up again shows the brief
        // accordingly and measures the new height.
        return showHeader();
    case BarHeaderView::JoinOrQuit:
        return membership->joinOrQuitBookBar();
    }
}

void ZQBookBarViewController::handleTableCellEvent(const CellEvent& event) {
    // Taps on parts of a row are offered to handlePostRowEvent first; a selection it does not take
    // opens the post.
    if (!handlePostRowEvent(event) && event.number == CellEvent::Selected)
        openPost(refIn<BarPostListModel>(proxy->viewModelAtIndexPath(event.indexPath)->model));
}

void ZQBookBarViewController::openPost(const Ref<BarPostListModel>& post) {
    // Votes and reading activities have their page opened by openPostPage, other posts by
    // NewPostDetailController.
    if (post->isVote() || post->type == BarPostListModel::ReadingActivity)
        return openPostPage({.id = post->mediaDigestId, .kind = post->type, .from = PostOrigin::Bar});
    const auto page = make<NewPostDetailController>();
    page->contentId = QString::number(post->mediaDigestId);
    page->comeFromWhere = PostOrigin::Bar;
    ZQRoute::route().pushView(page);
}

// A post was pinned, or no longer is, on its page.
bool ZQBookBarViewController::isOutOfOrder() const {
    // Compares how a post is pinned now with the kind of cell its row was built as: a
    // "MakeTopCell" row whose post is no longer pinned is out of order, and so is a plain row
    // whose post now is. Rows without a post do not count.
    return std::ranges::any_of(proxy->cellViewModels, [](const Ref<ZQ50TableViewCellViewModel>& row) {
        const auto post = refIn<BarPostListModel>(row->model);
        return post && post->deeds->isTop() != (row->reuseIdentifier == "MakeTopCell");
    });
}

// The answer may come when the post's page has been left.
void ZQBookBarViewController::followPins() {
    for (const Ref<ZQ50TableViewCellViewModel>& row : std::as_const(proxy->cellViewModels))
        if (const auto post = refIn<BarPostListModel>(row->model))
            connect(post->deeds.get(), &Deeds::isTopChanged, this, &ZQBookBarViewController::reorder,
                    Qt::UniqueConnection);
}

// A moment later: the change may come with a new list.
void ZQBookBarViewController::reorder() {
    mainQueue(this, [this] {
        // A page out of sight leaves this to viewWillAppear, which makes the same check.
        if (view()->window() && isOutOfOrder()) loadSilently();
    });
}

void ZQBookBarViewController::showBarBooks() {
    const auto books = make<BarBookController>();
    books->barID = barID;
    books->setTitle(shownName());
    ZQRoute::route().pushView(books);
}

void ZQBookBarViewController::changePicture() {
    const auto chooser = make<SelectImageController>();
    chooser->delegate = this;
    chooser->superController = Ref<UIViewController>(this);
    chooser->barId = barID;
    // The address in the model is the picture now in use, which seletImage keeps up to date.
    chooser->selectedURL = detailInfoModel->barImgUrl;
    ZQRoute::route().pushView(chooser);
}

void ZQBookBarViewController::seletImage(const QString& address) {
    // The picture is fetched before anything changes, so a failed or cancelled load leaves the old
    // one both on the page and in the model.
    showLoadingWhile(this, ImageCache::shared().load(address))
        .continueWith(this, [=, this](const auto& load) {
            if (load.takeError() || load.isCancelled()) {
                ZQHUD::alertWithMessage("更改失败...", view());
                return;
            }
            topImageView->setImageWithURL(address);
            // Sharing and the next change of picture read the address from the model, so it must
            // follow what is shown.
            detailInfoModel->barImgUrl = address;
        });
}

void ZQBookBarViewController::share() {
    // Needs the bar's record for summary, picture and id.
    if (!detailInfoModel) return;
    SharePopupController::shareController().shareWithInfo(
        BarLinks::shareInfoOf(*detailInfoModel, shownName()), this);
}

#include "moc_ZQBookBarViewController.cpp"
