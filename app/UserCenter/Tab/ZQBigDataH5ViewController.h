#pragma once

#include "app/Shared/Web/ZQ50InteractiveWebViewController.h"

// The web page about the user's reading, opened with "pageTitle" and "pageURL".
class ZQBigDataH5ViewController : public ZQ50InteractiveWebViewController {
    Q_OBJECT
public:
    ZQBigDataH5ViewController();

private:
    QList<ShareChannel> closedShareChannels() const override;
};
