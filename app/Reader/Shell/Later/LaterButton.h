#pragma once

#include "app/ZQFramework/ComesLater.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"

// Answers a button whose feature isn't there yet.
inline void laterButtonClicked(const QString& feature) {
    comesLater(feature);
    ZQHUD::alertWithMessage(feature + "功能即将上线，敬请期待");
}
