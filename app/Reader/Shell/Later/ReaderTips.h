#pragma once

#include "app/ZQFramework/ComesLater.h"

// The hints that are shown once each come later.
class ReaderTips {
public:
    void showReaderTipIfNecessary() { comesLater("The reader's tips"); }
    void showSettingTipIfNecessary() {}
    void showCategoryTipIfNecessary() {}
    void showBightnessTipIfNecessary() {}
};
