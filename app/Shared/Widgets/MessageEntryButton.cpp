/*
 * Builds a button that opens an unread list and shows a red dot while the matching count in the
 * shared UnreadCounts is above zero. A tap goes through open, which shows the page, marks its
 * messages as read and has the counts taken again; their change signal then redraws the dot.
 */
#include "app/Shared/Widgets/MessageEntryButton.h"

#include "app/Links/UserPages.h"
#include "app/Services/Messages/Store/ChatStore.h"
#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "app/Services/Messages/UnreadCounts.h"

void MessageEntryButton::open(Kind kind) {
    if (kind == BarUpdates) {
        openBarUpdatesPage();
        HomeMsgStore::resetMsgIsReadWithType("bar");
    } else {
        openNoticesPage();
        HomeMsgStore::resetMsgIsReadWithType("notification");
        // The notification count's page also covers chats, so both stores are reset for this kind.
        ChatStore::resetChatMsgIsReadWithType();
    }
    UnreadCounts::shared().countAnew();
}

MessageEntryButton::MessageEntryButton(Kind kind) {
    const bool isForBars = kind == BarUpdates;
    setFrame({0, 0, 22, 22});
    setImage(UIImage::imageNamed(isForBars ? "home_bookbar" : "home_notification"));
    accessibilityLabel = isForBars ? "吧更新" : "通知";
    addTarget(
        this, [kind] { open(kind); }, TouchUpInside);

    dot->setFrame({16, 0, 8, 8});
    dot->setCornerRadius(4);
    dot->setBackgroundColor(Qt::red);
    // Touches on the dot must reach the button beneath it.
    dot->setUserInteractionEnabled(false);
    addSubview(dot);
    const auto show = [this, isForBars] {
        const UnreadCounts& unread = UnreadCounts::shared();
        dot->setHidden((isForBars ? unread.barUpdates() : unread.notifications()) <= 0);
    };
    show();
    connect(&UnreadCounts::shared(),
            isForBars ? &UnreadCounts::barUpdatesChanged : &UnreadCounts::notificationsChanged, this, show);
}

// Chats are also read elsewhere.
void MessageEntryButton::didMoveToWindow() {
    UIButton::didMoveToWindow();
    // This also runs when the button leaves its window; window() is null then and nothing is
    // counted.
    if (window()) UnreadCounts::shared().countAnew();
}

#include "moc_MessageEntryButton.cpp"
