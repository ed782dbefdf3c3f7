#pragma once

#include "app/Shared/Sharing/ShareInfo.h"

class UIViewController;

// Adopted by the page of an article, whose text may go to Weibo as one long picture.
class LongWeiboSource {
public:
    virtual ~LongWeiboSource() = default;
    virtual UIImage getScreenshotOfWebview() = 0;
};

// Signs in at Weibo and opens the editor. What the user sends from there is posted after it has closed.
void weiboShare(const Ref<ShareInfo>& info, UIViewController* parent);
