#pragma once

#include "app/ZQ50API/Shelf/CloudBooks.h"
#include "platform/ui/UIViewController.h"

void openCloudShelf();
Ref<UIViewController> shelfForUserCenter(); // a page of its earlier form
void openFollowedBooks();                   // serials that are followed, and others

// Books as a gift: chosen first, or handed to the page that packs them.
void openGiftChoice();
void openGiftPacking(const QList<Ref<ZQCloudBook>>& books);
void openGiftClaim(const QString& packetId);  // where one takes books out of a packet
void openGiftDetail(const QString& packetId); // who took which
