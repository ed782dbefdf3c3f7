/*
 * Turns the kind of network and two stored settings into one yes or no, handed to a callback.
 * Wi-Fi or a stored permission allows at once, and no network refuses at once. Otherwise the user
 * is asked, and the answer is stored only if the box in the alert is ticked.
 */
#include "app/Reader/Media/ZQReaderNetworkUtility.h"

#include "app/Common/ZQGlobal.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/SmallWidgets.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/network/Reachability.h"

Ref<UIAlertView> askForMobileData(const Context& owner, const QString& question,
                                  const std::function<void(bool isAllowed, bool isLasting)>& answered) {
    const auto box = make<ZQCheckBox>(QRectF(24, 0, 160, 20));
    box->setText("以后不再提示");
    // The box is read when a button is pressed, not when the alert is built, so its final state
    // counts.
    const auto answer = [=](bool isAllowed) { return [=] { answered(isAllowed, box->isChecked()); }; };
    return askInAlert(owner, question, {}, {{"不使用", answer(false)}, {"使用", answer(true)}}, box);
}

int ZQReaderNetworkUtility::getNetworkType() { return Reachability::shared().network(); }

void ZQReaderNetworkUtility::dealNetwork(const QString& question, const QString& warning,
                                         const Decision& allowNetwork) {
    if (getNetworkType() == Reachability::None) {
        ZQHUD::alertWithMessage("无可用的网络！");
        return allowNetwork(false);
    }
    if (getNetworkType() == Reachability::WiFi || settings.isPermitted()) return allowNetwork(true);
    if (!settings.isNoWarning()) return ask(question, allowNetwork);
    // Reached when an earlier refusal was stored: the user is no longer asked, only told.
    allowNetwork(false);
    ZQHUD::alertWithMessage(warning);
}

void ZQReaderNetworkUtility::ask(const QString& question, const Decision& allowNetwork) {
    askForMobileData(this, question, [this, allowNetwork](bool isAllowed, bool isLasting) {
        // A refusal can last too. It stores false and true, so the next call on mobile data shows
        // just the warning.
        if (isLasting) {
            settings.setPermitted(isAllowed);
            settings.setNoWarning(true);
        }
        allowNetwork(isAllowed);
    });
}

ZQReaderCartoonNetworkUtility::ZQReaderCartoonNetworkUtility()
    : ZQReaderNetworkUtility(
          {ZQGlobal::isPermitDownloadCartoonInMobile, ZQGlobal::isNoWarningForDownloadCartoonInMobile,
           ZQGlobal::setPermitDownloadCartoonInMobile, ZQGlobal::setNoWarningForDownloadCartoonInMobile}) {}

// Answers from the network and the stored permission alone, without asking, so it can be called
// with no user at hand.
bool ZQReaderCartoonNetworkUtility::allowCartoonPreDownload() const {
    return getNetworkType() == Reachability::WiFi || settings.isPermitted();
}
