/*
 * Builds the wallet's pages and pushes them. Bells, points and cards share a container scene from
 * the storyboard, which gets its title, background and one or two list pages before it is pushed;
 * the recharge page comes from its own xib address.
 */
#include "app/UserCenter/Wallet/WalletPages.h"

#include "app/Common/SignInFirst.h"
#include "app/ZQ50UI/Controller/MyReadingListController.h"
#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UIBarButtonItem.h"

namespace {
Ref<UIViewController> walletScene(const QString& name) {
    return instantiateController("sb://UserCenter_Manage/" + name);
}

Ref<MyReadingListController> walletContainer(const QString& title, const QString& image,
                                             const QString& first) {
    // The scene must hold a MyReadingListController. Its temporary Ref lives until this statement
    // ends, so the container has its own hold by then.
    const Ref<MyReadingListController> container(
        qobject_cast<MyReadingListController*>(walletScene("MyReadingListController").get()));
    container->setTitle(title);
    container->backgroundImage = UIImage::imageNamed(image);
    container->firstController = walletScene(first);
    return container;
}
}

void WalletPages::openBells(bool showsSilver) {
    const auto container = walletContainer("我的铃铛", "MyWallet_BellBackground", "ZQGoldenBellController");
    container->secondController = walletScene("ZQSilverBellController");
    container->firstListName = "金铃铛";
    container->secondListName = "银铃铛";
    container->showSecondList = showsSilver;
    ZQRoute::route().pushView(container);
}

void WalletPages::openPoints() {
    if (!isSignedInOrLogIn()) return;
    ZQRoute::route().pushView(
        walletContainer("我的积分", "gerenzhongxin_wodeshengwang_star", "ZQMyScoreViewController"));
}

void WalletPages::openCardsAndTickets() {
    if (!isSignedInOrLogIn()) return;
    const auto container = walletContainer("我的卡券", "gerenzhongxin_lipinka_hui", "ZQMyGiftCardController");
    container->secondController = walletScene("ZQMyGiftTicketController");
    container->firstListName = "礼品卡";
    container->secondListName = "礼券";
    const auto activate = make<UIBarButtonItem>("激活", UIBarButtonItem::Done);
    // The closure takes a plain pointer, since the container owns the button through its
    // navigation item and a Ref here would keep both alive for good.
    activate->setTarget(container.get(),
                        [page = container.get()](UIBarButtonItem*) { page->clickRightNavigationItem(); });
    container->navigationItem()->setRightBarButtonItem(activate);
    ZQRoute::route().pushView(container);
}

void WalletPages::openRecharge() {
    // openRechargePage sends the same address and needMoney, so change both together.
    ZQRoute::route().pushViewWithURL("xib://RechargeViewController", {{"needMoney", 0}});
}
