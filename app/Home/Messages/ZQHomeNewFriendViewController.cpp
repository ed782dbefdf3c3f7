/*
 * Shows the list of new book friends and lets the user follow back, open a page or delete a row.
 * buildData draws the stored messages first, then has the business bring them into line with the
 * server and reloads, so the list is there before the answer is. Taps come in through
 * handleCellEvent, which hands a change of relationship to addOrCancelAttentionWithModel.
 */
#include "app/Home/Messages/ZQHomeNewFriendViewController.h"

#include "app/Home/Messages/ZQHomeNewBookFriendCell.h"
#include "app/Links/UserPages.h"
#include "app/Services/Messages/ZQBookFriendBusiness.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(ZQHomeNewFriendViewController)

void ZQHomeNewFriendViewController::buildData() {
    HomeMessageListController::buildData();
    if (proxy->cellViewModels.isEmpty()) return; // also a guest, whom the server would refuse
    businessNF->updateLocalNewFriendsData().then(this, [this](Nothing) { reload(); });
}

// The last test is a catch-all: a number that is neither Relationship nor Delete opens the
// person's page, so a new event needs its own branch before it.
void ZQHomeNewFriendViewController::handleCellEvent(int number, const QVariant& model, const NSIndexPath&) {
    const auto person = refIn<DBBookFriendModel>(model);
    if (number == ZQHomeNewBookFriendCell::Relationship) return addOrCancelAttentionWithModel(person);
    if (number != HomeMessageCell::Delete) return openPersonalPage(person->pubCustId);
    ZQHomeNewFriendBusiness::deleteMessagesOf(person->imAccount);
    reload();
    announceDeletion();
}

void ZQHomeNewFriendViewController::addOrCancelAttentionWithModel(const Ref<DBBookFriendModel>& person) {
    businessNF->stopAsking("friends"); // its answer would be older than this change
    const QString action = ZQBookFriendBusiness::actionFor(person->relationShip.toInt());
    const auto change = ZQBookFriendBusiness::addOrCancelAttentionWithModel(person, action);
    // relationShip is read inside the callback, so the stored row gets the value that person holds
    // by then, not the one that chose the action. The callback captures the person and not the
    // controller.
    change.then(nullptr, [person](Nothing) {
        ZQHomeNewFriendBusiness::updateBookFriendTableWithColumnMsgId(person->imAccount,
                                                                      person->relationShip);
    });
    change.then(this, [this](Nothing) { tableView->reloadData(); });
}

#include "moc_ZQHomeNewFriendViewController.cpp"
