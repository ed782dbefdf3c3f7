/*
 * Signs the user in to the messaging service, sends chat rows through it and files what comes in.
 * baseConfiguration leads to loginIMAccount, by way of createIMAccount when the user has no
 * account yet. An outgoing row passes through send, which writes the outcome back to it. Incoming
 * messages go through file, saveOnce and messageDistribution and are confirmed once they are
 * stored, while gift receipts first wait for an answer from the servers. Answers may come after a
 * change of user, so the callbacks that depend on the user compare the account again.
 */
#include "app/Services/Messages/ZQIMMsgManager.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Messages/GiftReceipts.h"
#include "app/Services/Messages/Notifications.h"
#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/Services/Messages/Store/MessageFormat.h"
#include "app/Services/Messages/Store/PartnerIds.h"
#include "app/ZQ50API/People/TheirsPersonalInfo.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/DeviceInfo.h"
#include "app/ZQFramework/Category/NSString/DictionaryValue.h"
#include "app/ZQFramework/Category/NSString/Digest.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"

namespace {
bool hasMessagingAccount() {
    const UserInfo& user = UserInfo::sharedInstance();
    return !user.imAccount.isEmpty() && !user.imPwd.isEmpty();
}

// The service may still be signed in with the account of the user before, so being logged in isn't
// enough.
bool isServiceOfCurrentUser() {
    return UserInfo::isUserLogin() && Messaging::shared().account() == UserInfo::sharedInstance().imAccount;
}

// Anybody can write "Custom" on a message.
bool isFromSeller(const ServiceMessage& message) {
    // Without the first test a message with no sender would match a configuration with no sender.
    return !message.from.isEmpty() && message.from == ZQNetworkConfigure::sharedConfigure().messagingSender();
}

bool tellsOfTakenGift(const ServiceMessage& message) {
    return MessageFormat::decode(message)["type"] == MessageFormat::nameOfKind(ChatKind::Notify);
}

// Returns whether everything was stored, which decides whether the message may be confirmed.
bool fileCustomMessage(const QVariantMap& message, const QDateTime& sent) {
    const QVariantMap custom = MessageFormat::objectOf(message["content"]);
    const QString type = custom["type"].toString();
    if (type != MessageFormat::mediaUpdateType)
        return HomeMsgStore::messageHomeConfigureWithContent(message, {}, sent);
    // A media update carries a list, and each book in it becomes an event of its own under the
    // update's type. Other messages are filed whole.
    const QVariantList books = dictionaryValue(custom["mediaList"].toString()).toList();
    // The first book that can't be stored ends the loop with false, so that the message is not
    // taken as done. An entry that is no map is passed over, and an empty list counts as stored.
    return std::all_of(books.begin(), books.end(), [&](const QVariant& book) {
        return book.typeId() != QMetaType::QVariantMap ||
               HomeMsgStore::messageHomeConfigureWithContent(book.toMap(), type, sent);
    });
}
}

ZQIMMsgManager& ZQIMMsgManager::sharedManager() {
    static const Ref<ZQIMMsgManager> shared(::new ZQIMMsgManager);
    return *shared;
}

ZQIMMsgManager::ZQIMMsgManager() {
    NotificationCenter& center = NotificationCenter::shared();
    center.addObserver(this, UserDidLoginNotification, [](const Notification&) { baseConfiguration(); });
    center.addObserver(this, UserDidLogoutNotification, [this](const Notification&) {
        // The conversation goes first, so that no delegate of the old user is left when the
        // service logs off.
        leaveConversation();
        logOff();
    });
}

// Signing in

AsyncTask<> ZQIMMsgManager::baseConfiguration() {
    ZQIMMsgManager& manager = sharedManager(); // from now on it hears of logins
    return UserInfo::isUserLogin() ? manager.configureMessagingService() : AsyncTask<>::cancelled();
}

AsyncTask<> ZQIMMsgManager::createIMAccount() {
    const QString pubId = UserInfo::sharedInstance().userPubId;
    if (pubId.isEmpty()) return AsyncTask<>::cancelled();
    const auto takeUp = [pubId](const Ref<ZQIMAccountModel>& account) {
        // The account belongs to the user who asked for it; after a change of user it must not be
        // written into the new one's info.
        if (!UserInfo::isMe(pubId)) return AsyncTask<>::cancelled();
        if (!account || account->imAccount.isEmpty() || account->imPwd.isEmpty())
            return AsyncTask<>::withError(
                {"UserInfo", -1, "登录失败", "the answer has no messaging account"});
        UserInfo& user = UserInfo::sharedInstance();
        user.imAccount = account->imAccount;
        user.imPwd = account->imPwd;
        // Saved before signing in, so that the next start finds the account and needn't ask for
        // one.
        UserInfo::dbSaveUserinfo(user);
        baseConfiguration();
        return AsyncTask<>::withValue({});
    };
    return UserInfo::createIMAccountWithPubId(pubId).then(nullptr, takeUp);
}

AsyncTask<> ZQIMMsgManager::configureMessagingService() {
    // With an account at hand it signs in directly; otherwise the sign-in waits until
    // createIMAccount has stored one.
    if (hasMessagingAccount()) return loginIMAccount();
    return createIMAccount().then(this, [this](Nothing) { return loginIMAccount(); });
}

AsyncTask<> ZQIMMsgManager::loginIMAccount() {
    Messaging& service = Messaging::shared();
    // Set before the early return, so that messages reach this object even when the service is
    // already online.
    service.delegate = this;
    if (isOnline()) return AsyncTask<>::withValue({});
    const UserInfo& user = UserInfo::sharedInstance();
    if (service.account() != user.imAccount) failUnsentMessages(); // left by a run that was cut short
    const AsyncTask<> signIn = service.signIn(user.imAccount, user.imPwd);
    signIn.continueWith(this, [](const AsyncTask<>& task) {
        if (task.succeeded())
            LogInfo("IM登陆成功");
        else
            LogInfo("IM登陆失败: %1", task.takeError());
    });
    // The continuation above merely logs; the caller gets the sign-in's own task with its outcome.
    return signIn;
}

bool ZQIMMsgManager::isOnline() {
    // All three are needed: the right account, a finished sign-in and a live connection. While one
    // is missing, loginIMAccount signs in again.
    return isServiceOfCurrentUser() && Messaging::shared().isSignedIn() && Messaging::shared().isConnected();
}

void ZQIMMsgManager::logOff() {
    LogDebug("logout==%1", Messaging::shared().account());
    Messaging::shared().logOff();
}

void ZQIMMsgManager::didLoginFromOtherDevice() { logOff(); }

// Conversations

void ZQIMMsgManager::initializeConversationWithChatter(const ChatPartner& partner) {
    if (partner.imAccount.isEmpty()) return;
    const auto open = [partner] {
        ZQIMMsgManager& manager = sharedManager();
        // The delegate belongs to the chat with the former partner and must not get the new one's
        // messages. Opening the same chat again keeps it.
        if (manager.partner.imAccount != partner.imAccount) manager.delegate = nullptr;
        manager.partner = partner;
        baseConfiguration();
    };
    if (hasMessagingAccount()) return open();
    // The chat opens only after the account exists, as baseConfiguration needs it to sign in.
    createIMAccount().continueWith(nullptr, [open](const AsyncTask<>& task) {
        if (task.succeeded()) open();
        if (task.takeError()) ZQHUD::alertWithMessage("聊天服务登录失败");
    });
}

void ZQIMMsgManager::leaveConversation() {
    delegate = nullptr;
    partner = {};
}

// Sending

AsyncTask<> ZQIMMsgManager::send(const Ref<ZQChatTextModel>& row) {
    // A row whose type isn't known is sent as text.
    const ChatKind kind = MessageFormat::kindNamed(row->type).value_or(ChatKind::Text);
    // Other kinds are handed over as fields, not as their JSON, so that convertContentToJSON gets
    // an object to work on.
    const QVariant content = kind == ChatKind::Text ? QVariant(row->content) : row->contentFields();
    // The id depends on just the device and the row's msgId, so sending the same row again on this
    // device gives the same id.
    const QString id = md5Digest(UIDevice::safe_identifier() + row->msgId);
    setSendStatus(row, ZQChatTextModel::BeingSent);
    // Whatever isn't a success marks the row as failed, a cancelled send included.
    return sendMesageWithContent(content, kind, row->mto, id)
        .continueWith(this, [=, this](const AsyncTask<>& task) {
            setSendStatus(row, task.succeeded() ? ZQChatTextModel::Sent : ZQChatTextModel::Failed);
            return task;
        });
}

// A row that was cleared away meanwhile stays away.
void ZQIMMsgManager::setSendStatus(const Ref<ZQChatTextModel>& row, int status) {
    row->sendStatus = status;
    // "is" also matches a row whose mfrom is null, which "=" would never find.
    const Where same("timestamp = ? and mfrom is ?", row->timestamp, row->mfrom);
    messageDatabase().updateWhere<ZQChatTextModel>({{"sendStatus", status}}, same);
    // The update says nothing about whether it met a row, so the rows are counted before anyone is
    // told.
    if (messageDatabase().rowCount<ZQChatTextModel>(same) > 0) emit sendStatusChanged(row);
}

AsyncTask<> ZQIMMsgManager::sendMesageWithContent(const QVariant& content, ChatKind kind, const QString& to,
                                                  const QString& id) {
    // An invalid value is no message, and the cancelled task leaves the unread number untouched.
    if (!content.isValid()) return AsyncTask<>::cancelled();
    changeChatNoReadNumberWithChatter(to, -1); // what fails is looked for there, too
    Messaging& service = Messaging::shared();
    // A sign-in under way is enough to hand the message to the service. With neither, the error
    // comes at once and send marks the row as failed.
    if (!isServiceOfCurrentUser() || !(service.isSignedIn() || service.isSigningIn()))
        return AsyncTask<>::withError(Messaging::notConnected());
    ServiceMessage message = configureServiceMessageWithContent(content, kind, to);
    message.id = id;
    return service.send(message);
}

ServiceMessage ZQIMMsgManager::configureServiceMessageWithContent(const QVariant& content, ChatKind kind,
                                                                  const QString& to) {
    // The body is the same for all kinds; the receiver reads the content from the extension.
    return {.to = to, .body = "alert", .ext = {{"zqim", MessageFormat::convertContentToJSON(content, kind)}}};
}

// The row's status isn't set here but by the task that send waits for.
void ZQIMMsgManager::didSendMessage(const ServiceMessage& message, const Error& error) {
    LogDebug("%1,,,%2", message.id, error);
}

// Receiving

void ZQIMMsgManager::didReceiveMessages(const QList<ServiceMessage>& messages) {
    // Messages for another account are neither stored nor confirmed, as the tables in use are the
    // current user's.
    if (!isServiceOfCurrentUser()) return;
    QList<ServiceMessage> others;
    QHash<QString, QList<ServiceMessage>> receipts; // by sender
    // Receipts are grouped so that the servers are asked once per sender, and the other messages
    // needn't wait for them.
    for (const ServiceMessage& message : messages)
        (tellsOfTakenGift(message) ? receipts[message.from] : others) << message;
    file(others);
    for (const QList<ServiceMessage>& ofSender : std::as_const(receipts))
        fileIfTrue(ofSender);
}

// Until the servers have answered they aren't confirmed, and so come again.
void ZQIMMsgManager::fileIfTrue(const QList<ServiceMessage>& receipts) {
    // There is at least one receipt, because didReceiveMessages makes a group only when it adds to
    // it.
    const ServiceMessage& first = receipts.first();
    const QVariantMap content = MessageFormat::objectOf(MessageFormat::decode(first)["content"]);
    const auto answer = GiftReceipts::hasTakenOne(first.from, content["packetId"].toString());
    answer.then(this, [=, this, receiver = first.to](bool isTrue) {
        // The user may have changed while the servers were asked. The new one would pass the first
        // test, so the account is also compared with the receiver.
        if (!isServiceOfCurrentUser() || Messaging::shared().account() != receiver) return;
        if (isTrue) {
            // This comes later than the batch it arrived with, so the end of receiving is
            // announced again for these rows.
            file(receipts);
            return didFinishReceivingMessages();
        }
        // Untrue receipts leave no row, but are confirmed so that they don't come again.
        for (const ServiceMessage& receipt : receipts)
            Messaging::shared().confirm(receipt);
    });
}

void ZQIMMsgManager::file(const QList<ServiceMessage>& messages) {
    struct Latest {
        ServiceMessage message;
        Ref<ZQChatTextModel> row;
    };
    // A later message replaces the earlier one of the same sender, so three from one sender lead
    // to one call of nameSender.
    QMap<QString, Latest> latest; // of each sender
    QList<ServiceMessage> saved;
    ChatRows rows;
    const bool areSaved = messageDatabase().transaction([&] {
        for (const ServiceMessage& message : messages) {
            Ref<ZQChatTextModel> row;
            // One message that can't be stored doesn't hold up the others. It isn't confirmed,
            // though, as it stays out of saved.
            if (!saveOnce(message, row)) continue;
            saved << message;
            // Known duplicates and messages that make no chat row are done with here, yet they are
            // in saved and get confirmed.
            if (!row) continue;
            rows << row;
            latest[message.from] = {message, row};
        }
        // Counted inside the transaction, so that the unread numbers and the rows change together.
        countReceived(rows);
        return true;
    });
    // Confirming earlier could lose messages: the service would take them as received although
    // nothing was stored.
    if (!areSaved) return;
    for (const ServiceMessage& message : std::as_const(saved))
        Messaging::shared().confirm(message);
    // Unread rows are dropped from this list only; latest has its own references, so their senders
    // are still named below.
    rows.removeIf([](const auto& row) { return !row->isRead; });
    if (delegate && !rows.isEmpty()) delegate->didReceiveMsg(rows);
    for (const Latest& last : std::as_const(latest))
        nameSender(last.message, *last.row);
}

void ZQIMMsgManager::didFinishReceivingMessages() { NotificationCenter::shared().post(HomeReceiveNewMsg); }

// The id is saved together with the row: a message whose confirmation was lost is known when it comes again.
bool ZQIMMsgManager::saveOnce(const ServiceMessage& message, Ref<ZQChatTextModel>& row) {
    Database& database = messageDatabase();
    return database.transaction([&] {
        if (!database.execute("CREATE TABLE IF NOT EXISTS ReceivedMsg (id TEXT PRIMARY KEY)")) return false;
        // For a known id it reports success without a row: the caller confirms the message once
        // more, but neither counts nor shows it.
        if (database.value("SELECT 1 FROM ReceivedMsg WHERE id = ?", {message.id}).toBool()) return true;
        // If filing fails the result is false. The id must not remain then, or the message would
        // be taken as known when it comes again.
        return database.execute("INSERT INTO ReceivedMsg VALUES (?)", {message.id}) &&
               messageDistribution(message, row);
    });
}

bool ZQIMMsgManager::messageDistribution(const ServiceMessage& message, Ref<ZQChatTextModel>& row) {
    const QVariantMap decoded = MessageFormat::decode(message);
    const QString type = decoded["type"].toString();
    if (type == "Custom" && isFromSeller(message)) return fileCustomMessage(decoded, message.sent);
    // An unknown type is no failure: true without a row lets the message be confirmed, instead of
    // coming again and again.
    if (!MessageFormat::kindNamed(type)) return true;
    // The partner alone isn't enough, as it is already set while the chat has no delegate yet.
    const bool isForOpenChat = delegate && message.from == partner.imAccount;
    row = messageConfigureWithContent(message, isForOpenChat);
    // A row that has no id in the database wasn't stored, and makes the whole filing fail.
    return row && Database::rowId(*row);
}

// Names and pictures follow each message: the chat may have been cleared, or its partner have a new name.
void ZQIMMsgManager::nameSender(const ServiceMessage& message, const ZQChatTextModel& row) {
    // The receiver is part of the key, because the same sender may write to several users of this
    // device.
    const auto known = identified.constFind(message.to + '/' + message.from);
    // If the row claims another id than the one already confirmed, the confirmed name and id are
    // put in place at once, without waiting for the server.
    if (known != identified.constEnd() && row.userId != known->publicId) {
        identifySender(known->person, known->publicId);
        emit senderIdentified(known->person, known->publicId);
    }
    const QVariantMap said = MessageFormat::decode(message);
    askWhetherSenderIs(said["userId"].toString(),
                       said["nickName"].toString() + '/' + said["userPic"].toString(), message.from,
                       message.to);
}

// A message says of whom it is, and the server whether that one has the account that it comes from. If not,
// the account's owner may be known from elsewhere.
void ZQIMMsgManager::askWhetherSenderIs(const QString& publicId, const QString& looks, const QString& account,
                                        const QString& receiver) {
    const QString sender = receiver + '/' + account;
    // Receiver "a", account "b", id "c" and looks "N/P" make the claim "a/b/c/N/P". A new name or
    // picture makes a new claim, and so a new question.
    const auto claimOf = [=](const QString& id) { return sender + '/' + id + '/' + looks; };
    const QString claim = claimOf(publicId);
    if (askedFor.contains(claim)) return;
    // Noted before the request goes out, so that messages arriving in the meantime don't ask the
    // same again.
    askedFor << claim;
    ZQ50API::fetchTheirsPersonalInfo(publicId).continueWith(
        this, [=, this](const AsyncTask<Ref<ZQTheirsPersonalInfoRequest>>& task) {
            if (!task.succeeded()) askedFor.remove(claim); // the next message asks again
            if (!task.succeeded() || UserInfo::sharedInstance().imAccount != receiver) return;
            const auto model = task.result()->model;
            const auto person = model ? model->imUser : nullptr;
            // The claim holds only if the person found under the public id has the very account
            // that the message came from.
            const bool isTrue = person && person->imAccount == account;
            if (!isTrue && identified.contains(sender)) return; // by another message
            const QString known = isTrue ? "" : PartnerIds::publicIdOf(account);
            // The second question runs with the id known here. It ends after that, because a claim
            // that was already asked for isn't asked again.
            if (!known.isEmpty() && !askedFor.contains(claimOf(known)))
                return askWhetherSenderIs(known, looks, account, receiver);
            // Without proof the partner has just the account, and the name and picture from the
            // message are not used.
            const ChatPartner partner = isTrue ? ChatPartner{account, person->nickName, person->custImg,
                                                             isChannelOwner(person->channelOwner)}
                                               : ChatPartner{account};
            const QString id = isTrue ? person->pubCustId : "";
            // Only confirmed identities are kept, as nameSender relies on them for later messages.
            if (isTrue) identified[sender] = {partner, id};
            identifySender(partner, id);
            // An empty id changes nothing there, so an unproved claim doesn't wipe out what was
            // remembered.
            PartnerIds::remember(account, id);
            emit senderIdentified(partner, id);
            // Posted last, so that whoever listens reads the names and ids already in place.
            NotificationCenter::shared().post(HomeReceiveNewMsg);
        });
}

#include "moc_ZQIMMsgManager.cpp"
