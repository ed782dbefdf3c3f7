/*
 * Opens the shelves and the pages for giving books away. A gift passes from the choice of books to
 * openGiftPacking, which takes the books themselves; claiming and detail then know it only by its
 * packet id.
 */
#include "app/Links/ShelfPages.h"

#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"

void openCloudShelf() { ZQRoute::route().pushViewWithURL("sb://CloudShelf/ZQCloudShelfViewController", {}); }

// Returned without being pushed, so the caller decides where it is shown.
Ref<UIViewController> shelfForUserCenter() {
    return instantiateController("code://ZQBookShelfViewController");
}

void openFollowedBooks() { ZQRoute::route().pushViewWithURL("xib://ZQFollowBooksManagerViewController"); }

void openGiftChoice() {
    ZQRoute::route().pushViewWithURL("sb://SendBook/ZQSendBookViewController", QVariantMap());
}

void openGiftPacking(const QList<Ref<ZQCloudBook>>& books) {
    ZQRoute::route().pushViewWithURL("sb://SendBook/ZQSendBookConfirmViewController",
                                     {{"books", QVariant::fromValue(books)}});
}

void openGiftClaim(const QString& packetId) {
    // Claim and detail use the same key, "mediaPacketId", for different pages.
    ZQRoute::route().pushViewWithURL("sb://SendBook/ZQSelectMediaPacketBooksViewController",
                                     {{"mediaPacketId", packetId}});
}

void openGiftDetail(const QString& packetId) {
    ZQRoute::route().pushViewWithURL("sb://SendBook/ZQMediaPacketDetailViewController",
                                     {{"mediaPacketId", packetId}});
}
