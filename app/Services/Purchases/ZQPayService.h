#pragma once

#include "app/ZQ50API/Cart/PayableOrder.h"

#include <QUrl>

// Payments in other applications, which answer with a link.
namespace ZQPayService {
ZQPayVendor& alipay();
ZQPayVendor& wxpay();
bool handleOpenURL(const QUrl& link); // whether one of them took it
}
