/*
 * Shows one table that the kind menu switches between publications, notes and collected books,
 * articles and posts, on the user's own page or another person's. Each kind has its own business
 * object, and follow lets its signals reach the table only while that kind is chosen. A change of
 * kind or login goes through showChosenKind, which clears the table and loads from the start;
 * loadData decides whether there is anything to ask for, and loadKind asks the right list.
 */
#include "app/UserCenter/Earlier/ZQMainPageViewController.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/Services/Posting/Deletions.h"
#include "app/UserCenter/Theirs/PublicationEvents.h"
#include "app/ZQ50API/SelfType.h"
#include "app/ZQ50UI/Widgets/ZQHelperView.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(ZQMainPageViewController)

Schemes ZQMainPageViewController::schemes() const {
    return {{"userPubId", {Scheme::Optional, "NSString"}}, {"selfType", {Scheme::Optional, "NSUInteger"}}};
}

UIScrollView* ZQMainPageViewController::scrollView() {
    // The table is made with the view, so a caller who asks early must not get a null.
    loadViewIfNeeded();
    return tableView.get();
}

void ZQMainPageViewController::buildData() {
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 100;
    dropDeleted(*this);
    // These pairs must agree with the switch in loadKind, or a list would load while its signals
    // are ignored as those of another kind.
    follow(KindMenu::Publications, articleAndPostListBusiness.get());
    follow(KindMenu::Notes, bookNoteListBusiness.get());
    follow(KindMenu::Books, storeUpBookBusiness.get());
    follow(KindMenu::Articles, storeUpArticleBusiness.get());
    follow(KindMenu::Posts, storeUpPostBusiness.get());
    // A login changes what may be loaded: on the own page a guest gets an empty list without a
    // request.
    for (const QString& change : {UserDidLoginNotification, UserDidLogoutNotification})
        NotificationCenter::shared().addObserver(this, change,
                                                 [this](const Notification&) { showChosenKind(); });
    // Another person's details can arrive after the page is set up, so they are passed on to the
    // three collections when they come. The own page does not need them.
    observe(this, "theirsUserInfoModel", this, [this](const QVariant&) {
        if (isOwn() || !theirsUserInfoModel()) return;
        storeUpBookBusiness->userInfo = storeUpArticleBusiness->userInfo = storeUpPostBusiness->userInfo =
            theirsUserInfoModel()->userInfo;
    });
}

// What a list says counts only while its kind is the chosen one.
void ZQMainPageViewController::follow(KindMenu::Kind kind, ZQSupportPagingBusiness* list) {
    // Each handler tests the kind when the signal arrives, not when it is connected. If Books
    // answers after the user has turned to Posts, nothing on screen changes. The inner lambda
    // copies kind and take, since the locals here are gone by then.
    const auto on = [&](auto change, auto take) {
        connect(list, change, this, [this, kind, take] {
            if (kindMenu->kind() == kind) take();
        });
    };
    on(&ZQSupportPagingBusiness::willStartOver, [this] { proxy->reset(); });
    // The pointer is copied, not held by reference, because the parameter ends with this call; the
    // list behind it has to live as long as the connection.
    on(&ZQSupportPagingBusiness::modelChanged,
       [=, this] { rows.send(list->model().value<CellViewModels>()); });
    on(&ZQSupportPagingBusiness::beginChanged, [=, this] { setBegin(list->begin()); });
    on(&ZQSupportPagingBusiness::hasMoreDataChanged, [=, this] { setHasMoreData(list->hasMoreData()); });
    on(&ZQSupportPagingBusiness::errorChanged, [=, this] { setError(list->error()); });
}

void ZQMainPageViewController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    // Keeps the first row clear of the shared header above the list.
    tableView->setTableHeaderView(make<UIView>(QRectF(0, 0, view()->width(), headerRoomOf(*this))));
    // Keeps the menu clear of the tab bar by the bar's height.
    if (tabBar(this)) menuBottom->setConstant(menuBottom->constant() + UITabBar::barHeight);
    // setKind emits no kindChosen, so this causes no load of its own; the loadData at the end is
    // the first one.
    kindMenu->setKind(isOwn() ? KindMenu::Books : KindMenu::Publications);
    connect(kindMenu.get(), &KindMenu::kindChosen, this, [this] { showChosenKind(); });
    loadData({});
}

void ZQMainPageViewController::viewDidAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewDidAppear(animated);
    showGuideIfNeeded();
}

void ZQMainPageViewController::showGuideIfNeeded() {
    // The guide needs a finished load and a visible page, in whichever order they come, so both
    // viewDidAppear and loadData call this. helperView stops a second guide while the first is
    // there.
    if (!hasLoaded || !isOnScreen() || ZQGlobal::hasShowMainPageGuideView() || !isOwn() || helperView) return;
    // The navigation controller's view is used so that the dark layer covers the navigation bar as
    // well.
    UIView* screen = navigationController()->view();
    // On a screen of 375 by 667 the first picture lies centred at x 60, from (375 - 255) / 2, and
    // y 330, from 667 - 160 - 177. The arrow starts at y 529.
    const auto guide =
        make<ZQHelperView>(QList{UIImage::imageNamed("UserCneter_MainPageGuide"),
                                 UIImage::imageNamed("UserCenter_MainPageGuideArrow")},
                           QList{QRectF((screen->width() - 255) / 2, screen->height() - 160 - 177, 255, 177),
                                 QRectF(3, screen->height() - 138, 103, 81)},
                           QColor::fromRgbF(0, 0, 0, 0.7F));
    guide->layer()->setZPosition(100001);
    guide->autoDismiss = false;
    guide->accessibilityLabel = "菜单引导";
    guide->showInView(screen, [] { ZQGlobal::setHasShowMainPageGuideView(true); });
    helperView = guide.get();
}

void ZQMainPageViewController::showChosenKind() {
    // Notes count as Note and the three collections as Collection, while Publications sets no type
    // here.
    if (kindMenu->kind() != KindMenu::Publications)
        BuryPoint::modelWrap().setShowType(kindMenu->kind() == KindMenu::Notes
                                               ? BuryPoint::ShowType::Note
                                               : BuryPoint::ShowType::Collection);
    // What the last list left behind has to be cleared by hand: its signals are ignored from now
    // on, so it can no longer do so itself.
    setHasMoreData(false); // of another list
    setError({});
    proxy->reset();
    rows.send({});
    loadData({});
}

void ZQMainPageViewController::loadData(const QVariant& cursor) {
    // The server tells nobody another user's notes.
    const bool hasNothing = isOwn() ? !UserInfo::isUserLogin() : kindMenu->kind() == KindMenu::Notes;
    // Two cases end without a request: a guest on the own page, and the notes of another person.
    // The error is set here because no list will report one.
    if (hasNothing) setError(ZQBusiness::emptyError());
    // The ready task lets both cases run through the same steps below, so hasLoaded turns true
    // even when nothing was fetched.
    const AsyncTask<> load = hasNothing ? AsyncTask<>::withValue({}) : loadKind(cursor);
    showLoading(load);
    load.then(this, [this](Nothing) {
        // Set before the guide is tried, because showGuideIfNeeded returns at once without it.
        hasLoaded = true;
        showGuideIfNeeded();
    });
}

AsyncTask<> ZQMainPageViewController::loadKind(const QVariant& cursor) {
    constexpr int size = MyListBusiness::usualPageSize;
    const QString whose = isOwn() ? SelfType::own : SelfType::other;
    switch (kindMenu->kind()) {
    case KindMenu::Notes:
        // Takes neither whose nor userPubId: loadData stops before this for another person, so
        // only the user's own notes are asked for.
        return bookNoteListBusiness->getBookNoteListWithPageNo(cursor, size);
    case KindMenu::Books:
        return storeUpBookBusiness->loadStoreUpBookListWithSelfType(whose, userPubId, cursor, size);
    case KindMenu::Articles:
        return storeUpArticleBusiness->loadStoreUpArticleListWithSelfType(whose, userPubId, cursor, size);
    case KindMenu::Posts:
        return storeUpPostBusiness->loadStoreUpPostListWithSelfType(whose, userPubId, cursor, size);
    // Publications ends up here. Its fetch takes no page size, unlike the others.
    default:
        return articleAndPostListBusiness->fetchPublishArticleAndPost(whose, cursor, userPubId);
    }
}

void ZQMainPageViewController::showPromptViewForPromptType(int code) {
    ZQTableContentWithProxyViewController::showPromptViewForPromptType(code);
    // The base has to put up the prompt first; then it moves into the list, below the room of the
    // header, and scrolls along.
    movePromptIntoScrollView(*this, headerRoomOf(*this));
}

ZQPromptMetadata ZQMainPageViewController::promptMetadataForError(int code) {
    // Comes before the look at the code, so a guest on the own page is asked to log in whatever
    // went wrong.
    if (isOwn() && !UserInfo::isUserLogin()) return {"login_first", "请先登录"};
    // Other errors get no picture or words of this page.
    if (code != emptyResult) return {};
    // The rows follow the order of KindMenu::Kind, which indexes them below: Books is 2 and takes
    // the third row. A new kind needs a row here, in menuKinds and in loadKind.
    const struct {
        const char *image, *own, *theirs;
    } prompts[] = {{"blank_zhikantiezi", "我的发布 空空如也怎么能忍？", "Ta暂时没有发布过文字哦~"},
                   {"blank_zhikanbiji", "我的笔记 空空如也怎么能忍？", ""},
                   {"blank_zhikanshouchang", "收藏的书 空空如也怎么能忍？", "Ta暂时没有收藏过书哦~"},
                   {"blank_zhikanshouchang", "收藏的文章 空空如也怎么能忍？", "Ta暂时没有收藏过文章哦~"},
                   {"blank_zhikanshouchang", "收藏的贴子 空空如也怎么能忍？", "Ta暂时没有收藏过贴子哦~"}};
    const auto& words = prompts[kindMenu->kind()];
    return {words.image, isOwn() ? words.own : words.theirs};
}

void ZQMainPageViewController::handleTableCellEvent(const CellEvent& event) {
    // Rows of all kinds share this handler, so the event alone has to tell what was tapped.
    handlePublicationEvent(event, *pushHandler);
}

#include "moc_ZQMainPageViewController.cpp"
