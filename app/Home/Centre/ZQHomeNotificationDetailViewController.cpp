#include "app/Home/Centre/ZQHomeNotificationDetailViewController.h"

#include "app/Home/HomeBusiness.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQHomeNotificationDetailViewController)

void ZQHomeNotificationDetailViewController::buildUI() {
    ZQViewController::buildUI();
    view()->setBackgroundColor(Qt::white);
    const Params notice = params(*this);
    titleLabel->setText(notice["title"].toString());
    timeLabel->setText(HomeBusiness::homeTimeProcess(notice["time"].toString()));
    contentTextview->setText(notice["content"].toString());
}

#include "moc_ZQHomeNotificationDetailViewController.cpp"
