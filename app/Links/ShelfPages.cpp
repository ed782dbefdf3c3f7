#include "app/Links/ShelfPages.h"

#include "app/ZQFramework/Route/ZQRoute.h"

void openCloudShelf() { ZQRoute::route().pushViewWithURL("sb://CloudShelf/ZQCloudShelfViewController", {}); }

void openFollowedBooks() { ZQRoute::route().pushViewWithURL("xib://ZQFollowBooksViewController"); }

void openGiftChoice(bool fromChat) {
    ZQRoute::route().pushViewWithURL("sb://SendBook/ZQSendBookViewController", {{"fromIM", fromChat}});
}

void openGiftPacking(const QList<Ref<ZQCloudBook>>& books, bool fromChat) {
    ZQRoute::route().pushViewWithURL("sb://SendBook/ZQSendBookConfirmViewController",
                                     {{"books", QVariant::fromValue(books)}, {"fromIM", fromChat}});
}
