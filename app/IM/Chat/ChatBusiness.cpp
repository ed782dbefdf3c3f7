/*
 * Keeps the rows of one chat in order of time and tells the page which places have changed. Rows
 * come from stored history, from the message manager while this object is its delegate, and from
 * the user's own sending. New ones pass through addModels, while a changed status or sender is
 * written into the row that is already there. A timestamp serves as the identity of a row, and the
 * order by it must hold, because indexOf searches by halves.
 */
#include "app/IM/Chat/ChatBusiness.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Messages/Notifications.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/NotificationCenter.h"

namespace {
ZQIMMsgManager& messageManager() { return ZQIMMsgManager::sharedManager(); }

AsyncTask<> ensureMessagingAccount() {
    // Fails at once when nobody is signed in, creates an account for messages when the user has
    // none yet, and otherwise succeeds without a request.
    if (!UserInfo::isUserLogin()) return AsyncTask<>::withError(Messaging::notConnected());
    if (UserInfo::sharedInstance().imAccount.isEmpty()) return ZQIMMsgManager::createIMAccount();
    return AsyncTask<>::withValue({});
}
}

ChatBusiness::ChatBusiness(const ChatPartner& partner) : partner(partner) {
    connect(&messageManager(), &ZQIMMsgManager::sendStatusChanged, this, &ChatBusiness::takeSendStatus);
    connect(&messageManager(), &ZQIMMsgManager::senderIdentified, this, &ChatBusiness::takeSender);
}

ChatBusiness::~ChatBusiness() {
    pause();
    if (hasNewMsg) NotificationCenter::shared().post(HasNewChatMsgNotification);
}

bool ChatBusiness::loadHistoryPage() {
    const auto page = ChatStore::searchMessagesInDBWithUsername(partner, oldestLoaded);
    // A page comes newest first, so its last row is the oldest, and prepending turns 30, 20, 10
    // into 10, 20, 30. Rows without content aren't shown but still move this bound, so that the
    // next page starts beyond them.
    oldestLoaded = page.isEmpty() ? 0 : page.last()->timestamp;
    for (const auto& row : page)
        if (!row->content.isEmpty()) rows.prepend(row);
    return !page.isEmpty();
}

void ChatBusiness::resume() {
    if (partner.imAccount.isEmpty()) return;
    setUpConversation();
    // May bring rows that are already shown; addModels drops those. Before a first page is loaded
    // the bound is the highest number, so the history should be loaded first.
    addModels(ChatStore::messagesAfter(partner.imAccount, oldestLoaded));
    markAsRead();
}

void ChatBusiness::pause() {
    // Another chat page may have become the delegate meanwhile, and its conversation must not be
    // ended from here.
    if (messageManager().delegate.get() == this) messageManager().leaveConversation();
}

void ChatBusiness::setUpConversation() {
    ensureMessagingAccount().continueWith(this, [this](const AsyncTask<>& task) {
        if (task.takeError()) ZQHUD::alertWithMessage("登录失败");
        if (!task.succeeded()) return;
        ZQIMMsgManager::initializeConversationWithChatter(partner);
        // Set only after the account is there and the conversation is begun; until then received
        // messages don't reach this object.
        messageManager().delegate = this;
    });
}

void ChatBusiness::markAsRead() {
    ChatStore::resetChatMsgIsReadWithType(partner.imAccount); // the opener may have reset only the count
    ChatStore::changeChatNoReadNumberWithChatter(partner.imAccount, 0);
}

void ChatBusiness::clearHistory() {
    ChatStore::removeMsgWithChatter(partner.imAccount);
    rows.clear();
    // As at the end of the history: nothing older is left, and any later row counts as inside the
    // loaded range.
    oldestLoaded = 0;
}

void ChatBusiness::send(const QString& text) {
    setUpConversation(); // another phone of hers may have taken over the line
    const auto row = ChatStore::messageConfigureWithContent(text, ChatKind::Text, partner);
    // The row is shown before it is sent, and takeSendStatus later brings its outcome.
    addModels({row});
    hasNewMsg = true;
    messageManager().send(row);
}

void ChatBusiness::resend(const Ref<ZQChatTextModel>& row) {
    // Only a failed row that is still listed goes out again, as the same row and in its old place.
    if (indexOf(*row) < 0 || row->sendStatus != ZQChatTextModel::Failed) return;
    setUpConversation();
    messageManager().send(row);
}

void ChatBusiness::didReceiveMsg(const ChatStore::ChatRows& received) {
    addModels(received);
    hasNewMsg = true;
}

void ChatBusiness::addModels(const ChatStore::ChatRows& added) {
    ChatStore::ChatRows fresh;
    for (const auto& row : added)
        if (!row->content.isEmpty() && indexOf(*row) < 0) fresh << row;
    if (fresh.isEmpty()) return;
    rows += fresh;
    // Both parts must already be in order, so callers pass rows oldest first. Repeats are looked
    // for only among the rows shown before, not within what is added.
    std::inplace_merge(rows.begin(), rows.end() - fresh.size(), rows.end(),
                       [](const auto& a, const auto& b) { return a->timestamp < b->timestamp; });
    // Places are looked up after the merge, since each insertion shifts what follows: 20 and 50
    // added to 10 and 40 end up at 1 and 3.
    QList<int> places;
    for (const auto& row : std::as_const(fresh))
        places << indexOf(*row);
    emit rowsAdded(places);
}

void ChatBusiness::takeSender(const ChatPartner& sender, const QString& publicId) {
    for (int index = 0; index < rows.size(); ++index) {
        ZQChatTextModel& row = *rows[index];
        if (row.mfrom != sender.imAccount) continue;
        row.userId = publicId;
        row.userPicFrom = sender.custImg;
        row.nickNameFrom = sender.nickName;
        row.channelOwner = sender.channelOwner;
        emit rowChanged(index);
    }
}

// Also of what another page has sent to this partner.
void ChatBusiness::takeSendStatus(const Ref<ZQChatTextModel>& row) {
    // A row older than the loaded part is left out here, as it will come with its own page of
    // history.
    if (row->mto != partner.imAccount || row->timestamp < oldestLoaded) return;
    const int index = indexOf(*row);
    if (index < 0) return addModels({row});
    // The manager's row may be another object with the same timestamp, so the status is copied
    // over.
    rows[index]->sendStatus = row->sendStatus;
    emit rowChanged(index);
}

int ChatBusiness::indexOf(const ZQChatTextModel& row) const {
    const auto found = std::lower_bound(rows.begin(), rows.end(), row.timestamp,
                                        [](const auto& each, qint64 time) { return each->timestamp < time; });
    return found != rows.end() && (*found)->timestamp == row.timestamp ? int(found - rows.begin()) : -1;
}

#include "moc_ChatBusiness.cpp"
