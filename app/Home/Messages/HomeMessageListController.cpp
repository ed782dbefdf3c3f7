/*
 * Keeps a list of stored messages in step with the database and sends the events of its rows to
 * the right action. Every load goes through reload, which has the subclass fetch its rows and then
 * sets or clears the empty error. Deleting removes the record first and then either reloads the
 * list or takes out the one row.
 */
#include "app/Home/Messages/HomeMessageListController.h"

#include "app/Home/Messages/ZQHomeReplyMeCell.h"
#include "app/Links/UserPages.h"
#include "app/Services/Messages/Notifications.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"
#include "platform/core/records/Database.h"

void HomeMessageListController::buildData() {
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = estimatedRowHeight;
    proxy->showsWholeLists = true;
    // A page that loads at each appearance gets its first rows from viewWillAppear, so loading
    // here too would do the work twice.
    if (!loadsAtEachAppearance) reload();
    // When messages come, and when others count: each user has a table of his own.
    for (const QString& change :
         {UserDidLoginNotification, UserDidLogoutNotification, HomeReceiveNewMsg, ZQReceivePushNotification})
        NotificationCenter::shared().addObserver(this, change, [this](const Notification&) { reload(); });
}

void HomeMessageListController::viewWillAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewWillAppear(animated);
    if (loadsAtEachAppearance) reload();
}

void HomeMessageListController::reload() {
    // Must have put its rows into the proxy when it returns, because the next call counts them.
    loadMessages();
    showRowsOrPrompt();
}

void HomeMessageListController::showRowsOrPrompt() {
    // An empty Error clears the prompt that an earlier empty list left.
    business->setError(proxy->cellViewModels.isEmpty() ? ZQBusiness::emptyError() : Error());
}

ZQPromptMetadata HomeMessageListController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_zhikantiezi", "空空如也怎么能忍"};
}

void HomeMessageListController::handleTableCellEvent(const CellEvent& event) {
    const auto row = proxy->viewModelAtIndexPath(event.indexPath);
    // The row may be gone by the time its event arrives.
    if (!row) return;
    if (event.number == CellEvent::Selected) tableView->deselectRow(event.indexPath, false);
    handleCellEvent(event.number, row->model, event.indexPath);
}

// Delete and Person read the message, so a list whose rows hold another type of model has to
// override this.
void HomeMessageListController::handleCellEvent(int number, const QVariant& model, const NSIndexPath&) {
    const auto message = refIn<ZQHomeMsgDBModel>(model);
    if (number == CellEvent::Selected) openMessage(message);
    if (number == HomeMessageCell::Delete) deleteByReload(*message);
    if (number == ZQHomeReplyMeCell::Person) openPersonalPage(message->userId);
}

void HomeMessageListController::deleteByReload(const ZQHomeMsgDBModel& message) {
    removeRecord(message);
    reload();
    // Posted after the removal, so that an observer who reads the table no longer finds the
    // message.
    announceDeletion();
}

// Unlike deleteByReload this leaves the other rows as they are and announces nothing; a caller
// that wants the notification posts it. The prompt is checked again because the row may have been
// the last.
void HomeMessageListController::deleteInPlace(const ZQHomeMsgDBModel& message, const NSIndexPath& path) {
    removeRecord(message);
    proxy->deleteViewModelAtIndexPath(path);
    showRowsOrPrompt();
}

void HomeMessageListController::announceDeletion() {
    NotificationCenter::shared().post(DeleteHomeMsgNotification);
}

#include "moc_HomeMessageListController.cpp"
