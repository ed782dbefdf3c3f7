#pragma once

#include <QString>

// From the Wi-Fi server. Files come as "path"; one that nobody takes when it is announced as whole goes.
inline const QString kWiFiTransferSuccessConnectedNotification = "kWiFiTransferSuccessConnectedNotification";
inline const QString kWiFiTransferStartNotification = "kWiFiTransferStartNotification";
inline const QString kWiFiTransferSuccessNotification = "kWiFiTransferSuccessNotification";
inline const QString kWiFiTransferDeleteBookNotification =
    "kWiFiTransferDeleteBookNotification"; // "bookname"
// From the cells of the subscription's books: with "mediaId", and with "channelId".
inline const QString returnMonthlyPaymentBookNotify = "returnMonthlyPaymentBookNotify";
inline const QString MonthlyPaymentPushToChannel = "MonthlyPaymentPushToChannel";
