/*
 * Shows the user's bars, lets them be searched by name and posts the shared record to the one that
 * is tapped. Rows go from myBarBusiness through showRows into shownRows, while business carries
 * the loading state and the error behind the prompt. buildUI has to make the search header before
 * viewWillAppear calls setSearching, which uses it. A tap on a row opens a card in the window;
 * sending it runs shareToBookBar, which uploads the picture, then posts, and ends in finishShare
 * or an alert.
 */
#include "app/BookBar/Sharing/ShareToBarListController.h"

#include "app/BookBar/Bar/BarLinks.h"
#include "app/BookBar/Sharing/ShareToBarBusiness.h"
#include "app/Shared/Sharing/ShareChannel.h"
#include "app/Shared/Sharing/ShareReward.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/components/KeyboardManager.h"

REGISTER_CLASS(ShareToBarListController)

namespace {
// Has to differ from emptyResult, as both are keys of the same map in promptMetadataForError.
constexpr int noBarFound = 9;

Ref<BarDetailInfoModel> detailOf(const MyBarModel& bar) {
    const auto detail = make<BarDetailInfoModel>();
    detail->barId = bar.barId;
    detail->barName = bar.barName;
    detail->barImgUrl = bar.barImgUrl;
    detail->barDesc = bar.barDesc;
    return detail;
}
}

Schemes ShareToBarListController::schemes() const {
    return {{"shareInfo", {Scheme::Optional, "ShareInfo"}},
            {"originInfoDic", {Scheme::Optional, "NSDictionary"}}};
}

void ShareToBarListController::buildData() {
    // Kept apart from myBarBusiness, so that list loads and searches both report their state and
    // errors in one place.
    business = make<ZQBusiness>();
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 80;
    proxy->showsWholeLists = true;
    KeyboardManager::shared().disableInViewControllerClass(staticMetaObject);
    connect(myBarBusiness.get(), &ZQBusiness::modelChanged, this, &ShareToBarListController::showRows);
    connect(myBarBusiness.get(), &ZQMyBarBusiness::searchMyBarModelsChanged, this,
            &ShareToBarListController::showRows);
}

void ShareToBarListController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    buildSearchHeader();
    // The first page of a navigation stack gets no back button from the system, so it gets one
    // here.
    if (navigationController() && navigationController()->viewControllers().first() == this) {
        const auto back = itemWithImageName("icon_back");
        back->setTarget(this, [this](UIBarButtonItem*) { goBack(); });
        back->view()->accessibilityLabel = "返回";
        navigationItem()->setLeftBarButtonItem(back);
    }
    loadData({});
}

void ShareToBarListController::viewWillAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewWillAppear(animated);
    // Also gives the header, the table's top and the prompt insets their first values.
    setSearching(false);
}

void ShareToBarListController::viewWillDisappear(bool animated) {
    ZQTableContentWithProxyViewController::viewWillDisappear(animated);
    // The card lies in the window, not in this page's view, so it would stay on screen after the
    // page has gone.
    if (cardOverlay) cardOverlay->close();
}

// The list

void ShareToBarListController::loadData(const QVariant& cursor) {
    // A null cursor becomes 0, the first page.
    const int pageIndex = cursor.toInt();
    showLoading(business->askForContent(myBarBusiness->loadMyInstallAndJoinedBarAtPageIndex(pageIndex))
                    .then(this, [this, pageIndex](const Ref<MyBarListRequest>& answer) {
                        setBegin(pageIndex + 1);
                        setHasMoreData(myBarBusiness->hasMoreData());
                        // An empty first page means that the user has no bars. An empty later page
                        // is just the end of the list and raises no error.
                        if (pageIndex == 0 && answer->barList.isEmpty())
                            business->setError(ZQBusiness::emptyError());
                    }));
}

void ShareToBarListController::showRows() {
    // Null and empty differ here: null means no search and shows the list, while a search without
    // hits is an empty list and shows no rows.
    const QVariant& found = myBarBusiness->searchMyBarModels();
    shownRows.send((found.isNull() ? myBarBusiness->model() : found).value<CellViewModels>());
}

ZQPromptMetadata ShareToBarListController::promptMetadataForError(int code) {
    static const QMap<int, QString> texts{{emptyResult, "您还没有加入书吧呢，去书吧广场看看吧！"},
                                          {noBarFound, "没有搜到您想要的结果！"}};
    return texts.contains(code) ? ZQPromptMetadata{"blank_shuba", texts[code]} : ZQPromptMetadata();
}

// Searching

void ShareToBarListController::buildSearchHeader() {
    searchHeader = ZQShareSearchMaskView::maskView();
    searchHeader->layer()->setZPosition(10000);
    searchHeader->textfield->setPlaceholder("搜索我的吧");
    searchHeader->setTranslatesAutoresizingMaskIntoConstraints(true);
    // With y 20 and height 44 the header ends at 64, the table's top in setSearching while a
    // search is open. Change them together.
    searchHeader->setFrame({0, 20, view()->width(), 44});
    searchHeader->cancelBlock = [this] { tapInBGView(); };
    searchHeader->enterSearchBlock = [this](const QString& text) { searchBarWithString(text); };
    searchHeader->showOriginDataBlock = searchHeader->beginEditingBlock = [this] {
        forgetSearch();
        business->setError({});
    };
    view()->addSubview(searchHeader);
}

void ShareToBarListController::setSearching(bool isSearching) {
    if (navigationController()) navigationController()->setNavigationBarHidden(isSearching);
    if (!isSearching) searchHeader->endEditing();
    searchHeader->setHidden(!isSearching);
    dimmingView->setHidden(!isSearching);
    searchEntryBar->setHidden(isSearching);
    tableTop->setConstant(isSearching ? 64 : 104);
    promptEdgeInsets = makeInsets(tableTop->constant(), 0, 0, 0); // a new search stays in reach
    // Further pages belong to the list, so loading more stays off during a search and while its
    // result is still shown.
    const bool showsList = !isSearching && myBarBusiness->searchMyBarModels().isNull();
    setEnableLoadMoreAccessory(showsList && hasMoreData());
}

void ShareToBarListController::showTopSearchView() {
    setSearching(true);
    searchHeader->textfield->becomeFirstResponder();
}

// What a search has found stays until the next one; its prompt gives way to the list's.
void ShareToBarListController::tapInBGView() {
    setSearching(false);
    if (myBarBusiness->model().isNull()) return loadData({});
    // The error may still be noBarFound from the search. An empty Error clears it when the list
    // has bars; otherwise the prompt of the empty list comes back.
    const bool hasBars = !myBarBusiness->model().value<CellViewModels>().isEmpty();
    business->setError(hasBars ? Error() : ZQBusiness::emptyError());
}

// "取消" leaves the search and then asks once more.
void ShareToBarListController::searchBarWithString(const QString& text) {
    if (text.isEmpty()) return forgetSearch(); // all bars are the list itself, with its further pages
    business->askForContent(myBarBusiness->searchMyInstallAndJoinedBarAtPageIndex(1, text))
        .then(this, [this](const Ref<MyBarListRequest>& answer) {
            if (!answer->barList.isEmpty()) return dimmingView->setHidden(true);
            // With the header still open, no hits give the prompt for nothing found. A hidden
            // header means that the search was left meanwhile, so the list is restored instead.
            if (!searchHeader->isHidden()) return business->setError({URLError::domain, noBarFound});
            forgetSearch();
            tapInBGView();
        });
}

void ShareToBarListController::forgetSearch() {
    // Stopping comes first, so that a late answer can't fill the models again. The name must match
    // the one in searchMyInstallAndJoinedBarAtPageIndex.
    myBarBusiness->stopAsking("search");
    myBarBusiness->setSearchMyBarModels({});
}

// Sharing

void ShareToBarListController::handleSquareCell_listEvent(SquareCell_list* cell, const NSIndexPath&, int,
                                                          UIView*) {
    const auto bar = refIn<MyBarModel>(cell->model());
    if (!shareInfo || !bar || bar->barId.isEmpty()) return;
    setSearching(false);
    shareInfo->routeInfo->targetBarID = bar->barId;
    const auto card = ZQKXShareView::cardFor(shareInfo, originInfoDic);
    // The card hangs in the window and may outlast this page, hence the guarded pointer. The
    // captured Ref keeps the bar alive even if the list is reloaded.
    card->sendShareToBarBlock = [self = QPointer(this), bar](const auto&, const auto&) {
        if (self) self->shareToBookBar(bar);
    };
    const auto overlay = make<ShareCardOverlay>(card, *view()->window());
    view()->window()->addSubview(overlay);
    if (!comment.isEmpty()) card->msgTextView->setText(comment);
    cardOverlay = overlay.get();
}

void ShareToBarListController::shareToBookBar(const Ref<MyBarModel>& bar) {
    comment = shareInfo->shareReson;
    if (cardOverlay) cardOverlay->close();
    // The upload comes first because it puts the picture's address into shareInfo, from which the
    // post is made. If it fails, nothing is posted.
    const auto sharing = uploadPictureOfBook().then(this, [this](Nothing) { return shareContentToBar(); });
    keepWhile(this, showLoadingWhile(this, sharing))
        .continueWith(this, [this, bar](const AsyncTask<>& share) {
            // A cancelled task has neither succeeded nor an error, so it ends without a message.
            if (share.succeeded()) finishShare(*bar);
            if (share.error()) ZQHUD::alertWithTitle("分享失败~~~", share.takeError().message);
        });
}

AsyncTask<> ShareToBarListController::uploadPictureOfBook() {
    if (!shareInfo->hasPictureToUpload()) return AsyncTask<>::withValue({});
    return uploadBusiness->addressesOf({{"shareReaderImage.jpg", shareInfo->image.jpegData(0.9)}})
        .then(this, [this](const QStringList& addresses) { shareInfo->imageURL = addresses.first(); });
}

// The post is made of the summary as it was; the card of a second try shows the worded one again.
AsyncTask<> ShareToBarListController::shareContentToBar() {
    // The original summary is in place only during the next call, so the post has to be built
    // before that call returns.
    const QString worded = std::exchange(shareInfo->summary, originInfoDic.value("summary").toString());
    const auto request = ShareToBarBusiness::shareToBarWithShareInfo(shareInfo);
    shareInfo->summary = worded;
    return request.withoutValue();
}

void ShareToBarListController::finishShare(const MyBarModel& bar) {
    const QString withoutReward = "";
    BarLinks::announce(ShareToBookBarSuccessNotification, detailOf(bar));
    mainQueueAfter(0.3, this, [this] { goBack(); });
    ZQHUD::alertWithMessage("分享成功");
    ZQMyBarBusiness::storeSelectBarID(bar.barId);
    ZQ50API::shareGiveExperience(withoutReward,
                                 ShareReward::experienceInfos(*shareInfo, ShareChannel::BookBar));
}

void ShareToBarListController::goBack() {
    UINavigationController* stack = navigationController();
    // finishShare calls this 0.3 seconds late. If the user has left by then or another page is on
    // top, popping would close the wrong one.
    if (!stack || stack->topViewController() != this) return;
    // The only page of a stack can't be popped, so the whole stack is dismissed.
    if (stack->viewControllers().size() == 1) return stack->dismissViewController(true);
    stack->popViewController(true);
}

#include "moc_ShareToBarListController.cpp"
