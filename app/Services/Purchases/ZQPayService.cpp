/*
 * Gives access to the two payment vendors and offers an incoming link to Alipay first, then to
 * WxPayService only if Alipay hasn't taken it.
 */
#include "app/Services/Purchases/ZQPayService.h"

#include "app/Services/Purchases/Pay/AlipayService.h"
#include "app/Services/Purchases/Pay/WxPayService.h"

ZQPayVendor& ZQPayService::alipay() { return AlipayService::defaultService(); }
ZQPayVendor& ZQPayService::wxpay() { return WxPayService::defaultService(); }

bool ZQPayService::handleOpenURL(const QUrl& link) {
    return AlipayService::defaultService().handleOpenURL(link) ||
           WxPayService::defaultService().handleOpenURL(link);
}
