/*
 * Lets two tables take turns: originTableView shows readers, nearby ones or those the server
 * found, and searchTableView shows matching contacts while text is typed. searchWithText moves to
 * the contacts, and searchServer comes back to the readers through showReaders when it has found
 * somebody. Both tables have this page as source and delegate, so the row methods first check
 * which one is asking. The readers are of two classes, told apart by a cast.
 */
#include "app/IM/Friends/ZQSearchAndAddBookFriendController.h"

#include "app/Common/UserInfo.h"
#include "app/IM/Friends/BookFriendCells.h"
#include "app/IM/Friends/FriendPages.h"
#include "app/Services/Messages/ZQBookFriendBusiness.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQSearchAndAddBookFriendController)

void ZQSearchAndAddBookFriendController::buildUI() {
    FriendSearchViewController::buildUI();
    originTableView->registerNib("ZQBookFriendTableViewCell", "cellBF");
    searchTableView->registerNib("ZQSearchAddCell", "ZQSearchAddCell");
    for (const auto& table : {originTableView, searchTableView}) {
        table->setDataSource(this);
        table->setDelegate(this);
    }
    topSearchView->textfield->setPlaceholder("昵称/手机号");
    // Starting to edit again drops earlier results and brings the nearby readers back under the
    // veil.
    topSearchView->beginEditingBlock = [this] { showReaders(nearbyArray, true); };
    topSearchView->enterSearchBlock = [this](const QString& text) {
        if (!text.isEmpty()) searchServer(text);
    };
    showReaders(nearbyArray, true);
}

void ZQSearchAndAddBookFriendController::showReaders(const Readers& readers, bool isVeiled) {
    // The rows must be in place before the reload, since the table reads them from here. The veil
    // covers the nearby readers; results are shown without it so that they can be tapped.
    searchResultArray = readers;
    originTableView->reloadData();
    originTableView->setHidden(false);
    searchBGView->setHidden(true);
    searchMaskView->setHidden(!isVeiled);
}

void ZQSearchAndAddBookFriendController::searchWithText(const QString& text) {
    // Set before the contacts are reloaded, because their cells read the typed text from this
    // label. startSearch takes its query from it as well.
    searchContentLabel->setText(text);
    addressBookArray.clear();
    if (!text.isEmpty()) addressBookArray = ZQSearchFriendBusiness::searchAddressBookWithContent(text);
    searchTableView->reloadData();
    contactsHeader->setHidden(addressBookArray.isEmpty());
    // By now the contacts are cleared and their table reloaded, so nothing of the former text is
    // left when typing begins again.
    if (text.isEmpty()) return showReaders(nearbyArray, true);
    searchBGView->setHidden(false);
    originTableView->setHidden(true);
    searchMaskView->setHidden(true);
}

void ZQSearchAndAddBookFriendController::startSearch() { searchServer(searchContentLabel->text()); }

void ZQSearchAndAddBookFriendController::searchServer(const QString& text) {
    view()->endEditing(true);
    showLoadingWhile(this, searchBusiness->searchWithContent(text))
        .continueWith(this, [this](const AsyncTask<BookFriends>& search) {
            // Hits replace the list, an error shows its message, and a search that succeeded
            // without hits gets words of its own. In the last two cases the page stays as it was,
            // so the text can be changed and sent again.
            const BookFriends found = search.result();
            if (!found.isEmpty()) return showReaders(Readers(found.begin(), found.end()), false);
            if (const Error error = search.takeError()) return void(ZQHUD::alertWithMessage(error.message));
            if (search.succeeded()) ZQHUD::alertWithMessage("没有搜索结果");
        });
}

int ZQSearchAndAddBookFriendController::numberOfRowsInSection(UITableView* table, int) {
    return int(table == searchTableView.get() ? addressBookArray.size() : searchResultArray.size());
}

Ref<UITableViewCell> ZQSearchAndAddBookFriendController::cellForRow(UITableView* table,
                                                                    const NSIndexPath& path) {
    if (table == searchTableView.get()) {
        const Ref<UITableViewCell> cell = table->dequeueReusableCell("ZQSearchAddCell");
        const auto& contact = addressBookArray[path.row];
        static_cast<ZQSearchAddCell&>(*cell).show(contact.name, contact.phoneNumber,
                                                  searchContentLabel->text());
        return cell;
    }
    const auto reader = searchResultArray[path.row];
    const auto cell =
        ZQBookFriendTableViewCell::cellIn(*table, "cellBF", reader.get(), [page = QPointer(this), reader] {
            if (page) page->statusTapped(reader);
        });
    cell->selectionStyle = UITableViewCell::SelectionNone;
    return cell;
}

void ZQSearchAndAddBookFriendController::didSelectRow(UITableView* table, const NSIndexPath& path) {
    table->deselectRow(path, true);
    // A contact is not yet a reader: the tap asks the server who has signed up with that number.
    if (table == searchTableView.get()) return searchServer(addressBookArray[path.row].phoneNumber);
    // A row of the other class gives null here, and the tap has no effect.
    const auto reader = qobject_cast<DBBookFriendModel*>(searchResultArray[path.row].get());
    if (!reader) return;
    if (UserInfo::isMe(reader->pubCustId))
        ZQHUD::alertWithMessage("这是你的本尊哦~");
    else
        openPersonalPage(reader->pubCustId);
}

void ZQSearchAndAddBookFriendController::statusTapped(const Ref<Object>& reader) {
    view()->endEditing(true);
    // A failed cast leaves this empty and the record is taken for a RecommendBookFriendModel
    // without a check, so Readers must hold no third class.
    const Ref found(qobject_cast<DBBookFriendModel*>(reader.get()));
    const AsyncTask<> change = found
                                   ? ZQBookFriendBusiness::addOrCancelAttentionWithModel(
                                         found, ZQBookFriendBusiness::actionFor(found->relationShip.toInt()))
                                   : ZQBookFriendBusiness::toggleAttention(
                                         Ref(static_cast<RecommendBookFriendModel*>(reader.get())));
    // Nothing is fetched again; the table redraws from the same objects.
    change.then(this, [this](Nothing) { originTableView->reloadData(); });
}

#include "moc_ZQSearchAndAddBookFriendController.cpp"
