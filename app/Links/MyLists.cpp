/*
 * Opens the user's lists, most of them as tabs inside one shared container page. A function names
 * the title, header image and tabs; listContainer builds the page from them, and ZQRoute pushes
 * it. Where an account is needed, openListsOfAccount checks for it first. The two kinds of orders
 * bypass the container and open a page of their own.
 */
#include "app/Links/MyLists.h"

#include "app/Common/SignInFirst.h"
#include "app/ZQ50UI/Controller/MyReadingListController.h"
#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UIBarButtonItem.h"

namespace {
// One tab: the address of its page and the name shown for it. A list that stands alone leaves the
// name null.
struct ListTab {
    QString link;
    QString name = {};
};

// Fills the three places of the container in the order of the tabs; a fourth tab would be ignored.
Ref<MyReadingListController> listContainer(const QString& title, const QString& image,
                                           const QList<ListTab>& tabs) {
    // The temporary that holds the new page lives until this statement ends, so container has its
    // own Ref before that one goes.
    const Ref<MyReadingListController> container(qobject_cast<MyReadingListController*>(
        instantiateController("sb://UserCenter_Manage/MyReadingListController").get()));
    // Gives a null page for a missing tab. With the single tab of openVip, list(0) is a page while
    // list(1) and list(2) are null, and tabs.value() likewise yields null names for them.
    const auto list = [&](int index) {
        return index < tabs.size() ? instantiateController(tabs[index].link) : Ref<UIViewController>();
    };
    container->setTitle(title);
    container->backgroundImage = UIImage::imageNamed(image);
    container->firstController = list(0);
    container->secondController = list(1);
    container->thirdController = list(2);
    container->firstListName = tabs.value(0).name;
    container->secondListName = tabs.value(1).name;
    container->thirdListName = tabs.value(2).name;
    return container;
}

// The container is built only after the check, so a guest causes no list pages to be created.
void openListsOfAccount(const QString& title, const QString& image, const QList<ListTab>& tabs) {
    if (isSignedInOrLogIn()) ZQRoute::route().pushView(listContainer(title, image, tabs));
}
}

void MyLists::openBells(bool showsSilver) {
    const auto container = listContainer("我的铃铛", "MyWallet_BellBackground",
                                         {{"sb://UserCenter_Manage/ZQGoldenBellController", "金铃铛"},
                                          {"sb://UserCenter_Manage/ZQSilverBellController", "银铃铛"}});
    // The choice of tab is set before the push, so that it is there when the page appears.
    container->showSecondList = showsSilver;
    ZQRoute::route().pushView(container);
}

void MyLists::openOrders() {
    // Both kinds of orders share one page: index 0 here, index 1 for those of paper books.
    ZQRoute::route().pushViewWithURL("code://MyBoughtBookController", {{"pageIndex", 0}});
}

void MyLists::openPaperOrders() {
    ZQRoute::route().pushViewWithURL("code://MyBoughtBookController", {{"pageIndex", 1}});
}

void MyLists::openVip() {
    ZQRoute::route().pushView(
        listContainer("我的VIP", "BigIcon_MyVIP", {{"sb://MyBook/MyMonthlyChannelController"}}));
}

void MyLists::openPoints() {
    openListsOfAccount("我的积分", "gerenzhongxin_wodeshengwang_star",
                       {{"sb://UserCenter_Manage/ZQMyScoreViewController"}});
}

void MyLists::openCardsAndTickets() {
    // Checked here and not through openListsOfAccount, because the container is needed below to
    // get its button before it is pushed.
    if (!isSignedInOrLogIn()) return;
    const auto container = listContainer("我的卡券", "gerenzhongxin_lipinka_hui",
                                         {{"sb://UserCenter_Manage/ZQMyGiftCardController", "礼品卡"},
                                          {"sb://UserCenter_Manage/ZQMyGiftTicketController", "礼券"}});
    const auto activate = make<UIBarButtonItem>("激活", UIBarButtonItem::Done);
    // The closure keeps a plain pointer: a Ref would let the container be held by its own button.
    activate->setTarget(container.get(),
                        [page = container.get()](UIBarButtonItem*) { page->clickRightNavigationItem(); });
    container->navigationItem()->setRightBarButtonItem(activate);
    ZQRoute::route().pushView(container);
}

void MyLists::openBars() {
    openListsOfAccount("我的吧", "gerenzhongxin_wodeba_pinglun",
                       {{"sb://MyBook/ZQMyInstallBarController", "管理的吧"},
                        {"sb://MyBook/ZQMyJoinedBarController", "加入的吧"}});
}

void MyLists::openChannels() {
    openListsOfAccount("我的频道", "gerenzhongxin_wodepindao_jiaopian",
                       {{"sb://MyBook/ZQMyChannelController"}});
}

void MyLists::openNotes() {
    openListsOfAccount("我的笔记", "BigIcon_Note", {{"sb://UserCenter_New/MyNoteController"}});
}

void MyLists::openCollectedBooks() {
    openListsOfAccount("图书收藏", "gerenzhongxin_wodeyigou_yigou",
                       {{"sb://BookCollect/BookCollectController"}});
}

void MyLists::openCollectedArticles() {
    openListsOfAccount("文章收藏", "BigIcon_Article", {{"sb://UserCenter_New/ArticleStoreController"}});
}

void MyLists::openCollectedPosts() {
    openListsOfAccount("贴子收藏", "gerenzhongxin_wodeba_pinglun",
                       {{"sb://UserCenter_New/PostStoreController"}});
}

void MyLists::openPublications() {
    openListsOfAccount("我的发布", "gerenzhongxin_wodeba_pinglun",
                       {{"sb://UserCenter_New/ArticlePublishController", "文章"},
                        {"sb://UserCenter_New/StrategyPublishController", "攻略"},
                        {"sb://UserCenter_New/PostPublishController", "贴子"}});
}
