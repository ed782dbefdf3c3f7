/*
 * Decides where a tap on each kind of stored message leads and how its rows are deleted. The
 * reply, praise, bar and serial pages keep the base class's event handling and supply openMessage,
 * while the system messages and book lists handle the events themselves. Pages of updates also
 * call noteOpened once the target has been opened.
 */
#include "app/Home/Messages/MessageListPages.h"

#include "app/Home/Messages/UpdateCells.h"
#include "app/Home/Push/HomeJumpHandler.h"
#include "app/Links/BarPages.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/Services/StoreBooks/EbookModelViewModel.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Route/ZQRouteInfo.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(ZQHomeBellViewController)
REGISTER_CLASS(ZQHomeReplyViewController)
REGISTER_CLASS(ZQHomePraiseViewController)
REGISTER_CLASS(ZQHomeBookBarViewController)
REGISTER_CLASS(ZQHomeZhuigengViewController)
REGISTER_CLASS(ZQBookListUpdateViewController)

namespace {
// The type and the message id together pick the count to reset.
void noteOpened(const ZQHomeMsgDBModel& update) {
    HomeMsgStore::resetHomeMsgCountBeforeReadZeroWithType(update.type, update.column_msgId);
}

// A message doesn't tell whether the serial is a comic.
AsyncTask<Ref<ZQEBook>> serialWithId(const QString& id) {
    // A book on the shelf is answered at once, without a load.
    if (const auto shelved = ZQShelfInterface::eBookFromShelf(id))
        return AsyncTask<Ref<ZQEBook>>::withValue(shelved);
    // The same id is passed twice because the kind of book is unknown here.
    return EbookModelViewModel::load(id, id).then(
        nullptr, [](const Ref<EbookModelViewModel>& book) { return book->ebookForDownload(false, false); });
}
}

void ZQHomeBellViewController::handleCellEvent(int number, const QVariant& model, const NSIndexPath& path) {
    if (number == CellEvent::Selected) return HomeJumpHandler::jumpWithSourceInfo(model);
    // Every event but a tap is taken as a deletion, so a new event of these cells needs a branch
    // of its own before this line.
    deleteInPlace(*refIn<ZQHomeMsgDBModel>(model), path);
    announceDeletion();
}

void ZQHomeReplyViewController::openMessage(const Ref<ZQHomeMsgDBModel>& message) {
    // Any type with this prefix leads to a post in a bar; the rest are comments on articles.
    if (message->type.startsWith("bar_post_")) return HomeJumpHandler::jumpToPost(*message);
    HomeJumpHandler::jumpToArticle(*message, "commentVo");
}

void ZQHomePraiseViewController::openMessage(const Ref<ZQHomeMsgDBModel>& message) {
    // Here the article is the single exception and posts are the rule, the reverse of the replies.
    if (message->type != "article_post_prize") return HomeJumpHandler::jumpToPost(*message);
    HomeJumpHandler::jumpToArticle(*message, "praiseVo");
}

void ZQHomeBookBarViewController::openMessage(const Ref<ZQHomeMsgDBModel>& message) {
    openBarPage({.barId = message->column_msgId, .name = message->title});
    noteOpened(*message);
}

void ZQHomeZhuigengViewController::buildUI() {
    HomeMessageListController::buildUI();
    allHideAD = true;
}

void ZQHomeZhuigengViewController::openMessage(const Ref<ZQHomeMsgDBModel>& message) {
    // The closure holds the message itself, so a reload of the list during the wait doesn't take
    // it away.
    showLoadingWhile(this, serialWithId(message->column_msgId))
        .then(this, [this, message](const Ref<ZQEBook>& serial) {
            // The user may have left during the load; then nothing opens and the count stays.
            if (!isOnScreen()) return;
            openBook(serial, this);
            noteOpened(*message);
        });
}

void ZQBookListUpdateViewController::handleCellEvent(int number, const QVariant& model,
                                                     const NSIndexPath& path) {
    const auto message = refIn<ZQHomeMsgDBModel>(model);
    // DeleteUpdate is 1, which the inherited handler would take for a tap on the row's person. Any
    // other event, the tap included, opens the list.
    if (number == ZQBookListUpdateCell::DeleteUpdate) return deleteInPlace(*message, path);
    openBookList(*message);
    noteOpened(*message);
}

void ZQBookListUpdateViewController::openBookList(const ZQHomeMsgDBModel& message) {
    const auto info = make<ZQRouteInfo>();
    // For these messages column_msgId is the channel, and the book list's own id is in subId.
    info->channelID = message.column_msgId;
    info->bookListID = message.subId;
    ZQRoute::route().pushToView(ContentKind::BookList, *info);
}

#include "moc_MessageListPages.cpp"
