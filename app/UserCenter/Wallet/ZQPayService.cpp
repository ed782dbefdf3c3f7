/*
 * Gives access to the two payment services and offers an incoming link to Alipay first; WeChat Pay
 * sees it only if Alipay returned false.
 */
#include "app/UserCenter/Wallet/ZQPayService.h"

#include "app/UserCenter/Wallet/Pay/AlipayService.h"
#include "app/UserCenter/Wallet/Pay/WxPayService.h"

ZQPayVendor& ZQPayService::alipay() { return AlipayService::defaultService(); }
ZQPayVendor& ZQPayService::wxpay() { return WxPayService::defaultService(); }

bool ZQPayService::handleOpenURL(const QUrl& link) {
    return AlipayService::defaultService().handleOpenURL(link) ||
           WxPayService::defaultService().handleOpenURL(link);
}
