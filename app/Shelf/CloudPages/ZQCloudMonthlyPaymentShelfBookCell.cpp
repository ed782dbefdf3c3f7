/*
 * Turns a tap on the return button or on the channel into a notification that carries the matching
 * id, so the cell needs no reference to the page that acts on it.
 */
#include "app/Shelf/CloudPages/ZQCloudMonthlyPaymentShelfBookCell.h"

#include "app/Shelf/Notifications.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQCloudMonthlyPaymentShelfBookCell)

void ZQCloudMonthlyPaymentShelfBookCell::returnBookButtonClicked() {
    NotificationCenter::shared().post(returnMonthlyPaymentBookNotify, this, {{"mediaId", mediaId}});
}

void ZQCloudMonthlyPaymentShelfBookCell::channelClicked() {
    NotificationCenter::shared().post(MonthlyPaymentPushToChannel, this, {{"channelId", channelId}});
}

#include "moc_ZQCloudMonthlyPaymentShelfBookCell.cpp"
