/*
 * Gathers the rows of the notification centre from the local stores. The table in lists() names
 * the message lists; loadNotificationData() sums up each of them by its newest message and its
 * unseen ones, adds the unread chats and publishes everything with one setModel(). The page opens
 * a list by its row number, so the rows must keep the order of the table and come before the
 * chats.
 */
#include "app/Home/Centre/ZQHomeNotificationBusiness.h"

#include "app/Home/Messages/MessageListPages.h"
#include "app/Home/Messages/ZQHomeNewFriendViewController.h"
#include "app/Services/Messages/Store/ChatStore.h"
#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/Services/Messages/Store/MessageFormat.h"
#include "app/Services/Messages/Store/ZQHomeMsgHandler.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

namespace {
// The group decides which parts are shown. A bell message shows its title if it has one, and an
// update joins both parts, so "A" and "b" become "A：b"; with one part empty, the other stands
// alone.
QString previewOf(const ZQHomeMsgDBModel& newest, const QString& group) {
    const QString &title = newest.title, &description = newest.descriprionContent;
    if (group == "bell" && !title.isEmpty()) return title;
    if (group == "praise" || group == "book_friend") return title + description; // who, and what he did
    if (group != MessageFormat::mediaUpdateType || title.isEmpty()) return description;
    return description.isEmpty() ? title : title + "：" + description;
}

QVariantMap summaryOf(const ZQHomeNotificationBusiness::List& list) {
    // A group without messages gives a null here, and its row then gets an empty description.
    const auto newest = HomeMsgStore::latestCustomMsgWithType(list.group, 1).value(0);
    // Counts the messages whose count is not 0; it does not add up their counts.
    const Where unseen(ZQHomeMsgHandler::msgTypesStr(list.group) + " and count !=0");
    return {{"title", list.title},
            {"icon", list.icon},
            {"description", newest ? previewOf(*newest, list.group) : ""},
            {"count", messageDatabase().rowCount<ZQHomeMsgDBModel>(unseen)}};
}

// Gives each page class a plain function that fits List::makePage, so the table can name pages
// without making them.
template <typename Page>
Ref<UIViewController> page() {
    return make<Page>();
}
}

// Built at the first call and shared from then on, so the references that callers hold stay valid.
const QList<ZQHomeNotificationBusiness::List>& ZQHomeNotificationBusiness::lists() {
    static const QList<List> all{
        {"小铃铛", "xiaolingdang", "bell", page<ZQHomeBellViewController>},
        {"回复我的", "huifu", "replyMe", page<ZQHomeReplyViewController>},
        {"赞过我的", "zan", "praise", page<ZQHomePraiseViewController>},
        {"新的书友", "xinyou", "book_friend", page<ZQHomeNewFriendViewController>},
        {"书籍追更", "followBook_icon", MessageFormat::mediaUpdateType, page<ZQHomeZhuigengViewController>},
        {"书单更新", "booklist_icon", "channel_booklist", page<ZQBookListUpdateViewController>}};
    return all;
}

void ZQHomeNotificationBusiness::loadNotificationData() {
    CellViewModels rows;
    for (const List& list : lists())
        rows << ZQ50TableViewCellViewModel::modelWithNib("ZQHomeNotificationCell", summaryOf(list));
    for (const Ref<ZQChatTextModel>& last : ChatStore::unReadChatMsg())
        rows << ZQ50TableViewCellViewModel::modelWithNib("ZQHomeNotificationChatCell", last);
    setModel(QVariant::fromValue(rows));
}

#include "moc_ZQHomeNotificationBusiness.cpp"
