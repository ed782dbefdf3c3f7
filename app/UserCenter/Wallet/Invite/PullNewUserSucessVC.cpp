/*
 * Shows one of four endings of a claim, chosen by type, which has to be set before buildUI since
 * the views are filled just once there.
 */
#include "app/UserCenter/Wallet/Invite/PullNewUserSucessVC.h"

#include "app/Links/UserPages.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(PullNewUserSucessVC)

void PullNewUserSucessVC::buildUI() {
    ZQViewController::buildUI();
    setTitle("领取结果");
    // The order follows the enum Type: UserRefused is 2 and gives "PullFailTopUser". A type
    // outside 0 to 3 gives an empty name, which leaves the image alone and hides the first button.
    const QString image =
        QStringList{"PullSucessVCTop", "PullFailTopEquipment", "PullFailTopUser", "PullFailTopFail"}.value(
            type);
    if (!image.isEmpty()) topImageView->setImage(UIImage::imageNamed(image));
    bannerLabel->setText(type == Received ? "恭喜" + titleStr : QString());
    textLabel->setText(textStr);
    // Works on a copy, as remove would otherwise change desStr.
    introduceLabel->setText(QString(desStr).remove('\r'));
    buttonOne->setHidden(image.isEmpty());
    if (type == Failed) buttonOne->setTitle("请稍后再试");
    buttonTwo->setHidden(type != Received);
    setCollapsed(buttonTwo.get(), type != Received);
}

void PullNewUserSucessVC::buttonOnePress() {
    // After a failure the button is only a notice and does nothing when pressed.
    if (type != Failed) ZQRoute::route().popToBookStore();
}

void PullNewUserSucessVC::buttonTwoPress() { openInvitationPage(); }

#include "moc_PullNewUserSucessVC.cpp"
