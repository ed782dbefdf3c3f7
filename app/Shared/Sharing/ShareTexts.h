#pragma once

#include <QString>

class ShareInfo;

// Each channel words title and summary in its own way.
namespace ShareTexts {
void composeHaoyouText(ShareInfo& info);           // WeChat and QQ, also their moments and zone
void composeWeiboText(ShareInfo& info);            // the whole text becomes the title
QString weiboTextOfPassage(const ShareInfo& info); // after composing, for one that no long picture shows
void composeIMText(ShareInfo& info);               // for a book friend
void composeBookBarText(ShareInfo& info);
}
