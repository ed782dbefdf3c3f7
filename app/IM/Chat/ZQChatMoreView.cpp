/*
 * Hands the clearing of the history to the block set from outside.
 */
#include "app/IM/Chat/ZQChatMoreView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQChatMoreView)

void ZQChatMoreView::cleanMsg() {
    if (deleteMsgBlock) deleteMsgBlock();
}

#include "moc_ZQChatMoreView.cpp"
