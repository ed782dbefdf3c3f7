/*
 * Shows a notice from the page's parameters: title and content are set once, while the time is
 * worded in loadData(), which can be called again.
 */
#include "app/Home/Centre/ZQHomeNotificationDetailViewController.h"

#include "app/Home/HomeBusiness.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQHomeNotificationDetailViewController)

void ZQHomeNotificationDetailViewController::buildUI() {
    ZQViewController::buildUI();
    view()->setBackgroundColor(Qt::white);
    mayLoadSilently = true;
    const Params notice = params(*this);
    titleLabel->setText(notice["title"].toString());
    contentTextview->setText(notice["content"].toString());
    // Words the time for the first showing, since nothing above sets timeLabel.
    loadData({});
}

void ZQHomeNotificationDetailViewController::loadData(const QVariant&) {
    timeLabel->setText(HomeBusiness::homeTimeProcess(params(*this)["time"].toString()));
}

#include "moc_ZQHomeNotificationDetailViewController.cpp"
