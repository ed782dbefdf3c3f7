#include "app/Home/Rewards/ZQHomeReceiveBellResultViewController.h"

#include "app/Home/Push/HomeJumpHandler.h"
#include "app/Links/BarPages.h"
#include "app/Links/ShelfPages.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQHomeReceiveBellResultViewController)

void ZQHomeReceiveBellResultViewController::viewDidLoad() {
    ZQViewController::viewDidLoad();
    read(params(*this)["result"].toMap());
    if (!imageName.isEmpty()) resultImage->setImage(UIImage::imageNamed(imageName));
    resultLabel->setText(resultDesc);
    walletBtn->setTitle(leftBtnTitle);
    bookStoreBtn->setTitle(rightBtnTitle);
    walletBtn->setHidden(leftBtnTitle.isEmpty());
    bookStoreBtn->setHidden(rightBtnTitle.isEmpty());
}

void ZQHomeReceiveBellResultViewController::read(const QVariantMap& result) {
    constexpr int takenBefore = 100034;
    resultDesc = result["message"].toString();
    const QString type = result["type"].toString();
    if (type != "send_bell" && type != "send_book" && type != "send_all") return;
    const QVariant code = result["code"];
    const bool hasReward = !code.isNull() && (code.toInt() == 0 || code.toInt() == takenBefore);
    imageName = hasReward ? "lqcg" : "lqsb";
    leftBtnTitle = !hasReward ? "去发贴" : type == "send_book" ? "去书架" : "翻钱包";
    rightBtnTitle = type == "send_all" ? "去书架" : "逛书城";
}

void ZQHomeReceiveBellResultViewController::goOn(const QString& buttonTitle) {
    if (buttonTitle == "翻钱包") HomeJumpHandler::goToMySilverBell();
    if (buttonTitle == "去发贴") openBarSquare();
    if (buttonTitle == "去书架") openCloudShelf();
    if (buttonTitle == "逛书城") ZQRoute::route().popToBookStore();
}

#include "moc_ZQHomeReceiveBellResultViewController.cpp"
