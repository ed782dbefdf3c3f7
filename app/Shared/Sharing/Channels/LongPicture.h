#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/ui/UIImage.h"

#include <QDate>

class ShareInfo;
class UIViewController;

// A passage with its book, the user's note and our sign, as one tall picture that the reader's engine draws.
namespace LongPicture {
// Nothing unless a passage or a note is shared from the reader. The task never fails.
std::optional<AsyncTask<UIImage>> of(const Ref<ShareInfo>& info, UIViewController* parent);

QString formatLongWeiboHTML(const ShareInfo& info, const QString& coverFile, const QString& portraitFile);
QString dateToChinese(const QDate& date = QDate::currentDate());
}
