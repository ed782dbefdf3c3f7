#pragma once

#include "app/ZQ50API/Shelf/CloudBooks.h"

void openCloudShelf();
void openFollowedBooks(); // serials that are followed

// Books as a gift: chosen first, or handed to the page that packs them. From a chat the packet goes there.
void openGiftChoice(bool fromChat = false);
void openGiftPacking(const QList<Ref<ZQCloudBook>>& books, bool fromChat = false);
