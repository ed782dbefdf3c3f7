#include "app/Reader/Shell/ReaderClicks.h"

#include "app/Reader/Shell/ZQBaseReaderViewController.h"
#include "app/ZQFramework/Store/Records/ZQClick.h"

#include <QDateTime>

void addReaderClick(const QString& action, QVariantMap values) {
    values["action"] = action;
    values["operateTime"] = QString::number(QDateTime::currentSecsSinceEpoch());
    ZQDatabaseManager::addZQClickWithClickDict(values);
}

QString clickValueOfSource(int from) {
    switch (from) {
    case ZQBaseReaderViewController::FromComment:
        return "comment";
    case ZQBaseReaderViewController::FromItemPage:
        return "itemPage";
    default:
        return "shelf";
    }
}
