#pragma once

#include "app/Shared/Sharing/Card/ZQKXShareView.h"

// Holds the share card above a dimmed screen, and above the keyboard. A tap beside the card closes it.
class ShareCardOverlay : public UIView {
    Q_OBJECT
public:
    ShareCardOverlay(const Ref<ZQKXShareView>& card, UIWindow& window);

    void close();

    const Ref<ZQKXShareView> card;
};
