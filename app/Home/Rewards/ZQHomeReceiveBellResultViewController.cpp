/*
 * Shows how a claim ended and offers two ways on. type, message and code have to be set before the
 * view loads, since readResult derives the image and both answers from them once, and the buttons
 * then run those answers.
 */
#include "app/Home/Rewards/ZQHomeReceiveBellResultViewController.h"

#include "app/Home/Push/HomeJumpHandler.h"
#include "app/Home/Rewards/RewardClaim.h"
#include "app/Links/BarPages.h"
#include "app/Links/ShelfPages.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQHomeReceiveBellResultViewController)

void ZQHomeReceiveBellResultViewController::viewDidLoad() {
    ZQViewController::viewDidLoad();
    // Must come before the lines below, which read the image name and the titles it sets.
    readResult();
    if (!imageName.isEmpty()) resultImage->setImage(UIImage::imageNamed(imageName));
    resultLabel->setText(message);
    walletBtn->setTitle(left.title);
    bookStoreBtn->setTitle(right.title);
    walletBtn->setHidden(left.title.isEmpty());
    bookStoreBtn->setHidden(right.title.isEmpty());
}

void ZQHomeReceiveBellResultViewController::readResult() {
    // A missing code equals neither number and so counts as a failure, while a reward taken
    // earlier counts as a success.
    const bool hasReward = code == 0 || code == RewardClaim::takenBefore;
    imageName = hasReward ? "lqcg" : "lqsb";

    const Answer toTheBars{"去发贴", openBarSquare}, toTheShelf{"去书架", openCloudShelf};
    const Answer toTheWallet{"翻钱包", HomeJumpHandler::goToMySilverBell};
    const Answer toTheStore{"逛书城", [] { ZQRoute::route().popToBookStore(); }};
    // With code 0, "send_book" gives shelf and store, "send_all" wallet and shelf. The two never
    // coincide: the left is the shelf only for "send_book", whose right is the store.
    left = !hasReward ? toTheBars : type == "send_book" ? toTheShelf : toTheWallet;
    right = type == "send_bell" || type == "send_book" ? toTheStore : toTheShelf;
}

#include "moc_ZQHomeReceiveBellResultViewController.cpp"
