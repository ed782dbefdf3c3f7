#include "app/Shared/Widgets/MessageEntryButton.h"

#include "app/Services/Messages/Store/ChatStore.h"
#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "app/ZQFramework/Route/ZQRoute.h"

void MessageEntryButton::open(HomeBusiness::UnreadKind kind) {
    if (kind == HomeBusiness::BarUpdates) {
        ZQRoute::route().pushViewWithURL("sb://Home/ZQHomeBookBarViewController", {});
        HomeMsgStore::resetMsgIsReadWithType("bar");
    } else {
        ZQRoute::route().pushViewWithURL("sb://Home/ZQHomeNotificationViewController");
        HomeMsgStore::resetMsgIsReadWithType("notification");
        ChatStore::resetChatMsgIsReadWithType();
    }
    HomeBusiness::shareInstance().loadHomeInfo();
}

MessageEntryButton::MessageEntryButton(HomeBusiness::UnreadKind kind) {
    const bool isForBars = kind == HomeBusiness::BarUpdates;
    setFrame({0, 0, 22, 22});
    setImage(UIImage::imageNamed(isForBars ? "home_bookbar" : "home_notification"));
    accessibilityLabel = isForBars ? "吧更新" : "通知";
    addTarget(
        this, [kind] { open(kind); }, TouchUpInside);

    dot->setFrame({16, 0, 8, 8});
    dot->setCornerRadius(4);
    dot->setBackgroundColor(Qt::red);
    dot->setUserInteractionEnabled(false);
    addSubview(dot);
    observe(&HomeBusiness::shareInstance(), "model", this, [this, isForBars](const QVariant& counts) {
        dot->setHidden(counts.toMap().value(isForBars ? "barUnreadCount" : "notifUnreadCount").toInt() <= 0);
    });
}

// Chats are also read elsewhere.
void MessageEntryButton::didMoveToWindow() {
    UIButton::didMoveToWindow();
    if (window()) HomeBusiness::shareInstance().loadHomeInfo();
}

#include "moc_MessageEntryButton.cpp"
