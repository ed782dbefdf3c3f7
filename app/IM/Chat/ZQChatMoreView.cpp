#include "app/IM/Chat/ZQChatMoreView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQChatMoreView)

void ZQChatMoreView::cleanMsg() {
    if (const Block clear = deleteMsgBlock) clear(); // which closes the menu
}

#include "moc_ZQChatMoreView.cpp"
