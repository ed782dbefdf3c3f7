/*
 * Lays a transparent prompt with the reason and the way out over the whole of the pages, and ties
 * a way out that tries again to the network's return.
 */
#include "app/Reader/Serial/MissingChapterPrompt.h"

#include "app/ZQFramework/Network/NetworkReturn.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UINib.h"

Ref<ZQPromptView> showMissingChapterPrompt(UIView& pages, const QString& reason, const Answer& wayOut) {
    const auto prompt = UINib::view<ZQPromptView>("ZQPromptView");
    prompt->setMetadata({wayOut.triesAgain ? "network_broken" : "", reason, wayOut});
    prompt->setBackgroundColor(Qt::transparent);
    pages.addSubview(prompt);
    prompt->pinEdges(&pages);
    // Any other way out waits for the reader and must not be taken when the network returns.
    if (wayOut.triesAgain)
        NotificationCenter::shared().addObserver(
            prompt.get(), NetworkDidReturnNotification,
            [tryAgain = wayOut.action](const Notification&) { tryAgain(); });
    return prompt;
}
