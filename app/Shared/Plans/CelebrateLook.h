#pragma once

#include "platform/core/Queue.h"

#include <QColor>

class ShareInfo;
class UIImageView;
class UIViewController;
class ZQViewController;

// What the pages of the celebrations share.
namespace CelebrateLook {
inline const QColor red{237, 115, 115};
inline const QString invitation = "快来和我一起加入Velmora读书计划吧！";

using ShareMaker = std::function<Ref<ShareInfo>()>;
void dress(ZQViewController& page, const ShareMaker& shared = {}); // with a share button when there is one
bool isPresented(UIViewController& page);
void close(UIViewController& page);

QString percentText(double rate); // never 0
QString coverAddress(const QString& coverPic);
void showCover(UIImageView& view, const QString& coverPic, const QString& placeholder = "bookcover-168x240");
// Of a page for other people, such as "day.html".
QString shareLink(const QString& page, const QList<std::pair<QString, QString>>& query);
}
