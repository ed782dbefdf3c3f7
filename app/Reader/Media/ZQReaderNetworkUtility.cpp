#include "app/Reader/Media/ZQReaderNetworkUtility.h"

#include "app/Common/ZQGlobal.h"
#include "app/ZQ50UI/Widgets/SmallWidgets.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/network/Reachability.h"

namespace {
constexpr int mobileDataAlertTag = 10001, noWarningBoxTag = 1234;
}

int ZQReaderNetworkUtility::getNetworkType() { return Reachability::shared().network(); }

void ZQReaderNetworkUtility::dealNetwork(const QString& question, const QString& warning,
                                         const Decision& allowNetwork) {
    const Ref<ZQReaderNetworkUtility> alive = this;
    allowNetworkBlock = allowNetwork;
    if (getNetworkType() == Reachability::None) {
        ZQHUD::alertWithMessage("无可用的网络！");
        return allowNetwork(false);
    }
    if (getNetworkType() == Reachability::WiFi || settings.isPermitted()) return allowNetwork(true);
    if (!settings.isNoWarning()) return ask(question);
    allowNetwork(false);
    ZQHUD::alertWithMessage(warning);
}

void ZQReaderNetworkUtility::ask(const QString& question) {
    const auto alert = make<UIAlertView>(question, QString(), this, "不使用", QStringList{"使用"});
    alert->setTag(mobileDataAlertTag);
    alert->extraHeight = 30;
    const auto box = make<ZQCheckBox>(QRectF(24, 55, 160, 20));
    box->setText("以后不再提示");
    box->setTag(noWarningBoxTag);
    alert->contentView()->addSubview(box);
    alert->show();
    box->setY(std::max(box->y(), alert->contentView()->height() - 36)); // below a question of two lines
}

void ZQReaderNetworkUtility::alertViewDidDismiss(UIAlertView* alert, int buttonIndex) {
    const Ref<ZQReaderNetworkUtility> alive = this;
    const bool allowed = buttonIndex != alert->cancelButtonIndex();
    if (static_cast<ZQCheckBox*>(alert->contentView()->viewWithTag(noWarningBoxTag))->isChecked()) {
        settings.setPermitted(allowed);
        settings.setNoWarning(true);
    }
    const Decision decide = allowNetworkBlock; // it may ask anew
    decide(allowed);
}

ZQReaderCartoonNetworkUtility::ZQReaderCartoonNetworkUtility()
    : ZQReaderNetworkUtility(
          {ZQGlobal::isPermitDownloadCartoonInMobile, ZQGlobal::isNoWarningForDownloadCartoonInMobile,
           ZQGlobal::setPermitDownloadCartoonInMobile, ZQGlobal::setNoWarningForDownloadCartoonInMobile}) {}

bool ZQReaderCartoonNetworkUtility::allowCartoonPreDownload() const {
    return getNetworkType() == Reachability::WiFi || settings.isPermitted();
}
