#pragma once

#include "app/ZQ50API/Bar/BarRecords.h"
#include "platform/core/AsyncTask.h"

class BarListMoreModelWrap : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<BarContentModel>>, moreBarLists, "data.barList")
};

class MyBarListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(qint64, barCnt, "data.barCnt")
    JSON_FIELD(QList<Ref<MyBarModel>>, barList, "data.barList?")
};

// A bar whose name is like the one that the user wants for a new bar.
class CreateBarListModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, barId, "?")
    JSON_FIELD(QString, barName, "?")
    JSON_FIELD(qint64, memberNum, "?")
};

class CreatBarStatus : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<CreateBarListModel>>, barList, "data.barList")
    JSON_FIELD(bool, isExist, "data.isExist") // one has exactly that name
};

namespace ZQ50API {
// The bars of a module of the square, or of a tag. Pages count from 0.
AsyncTask<Ref<BarListMoreModelWrap>> fetchMoreBarList(qint64 moduleId, int pageNo);
AsyncTask<Ref<CreatBarStatus>> fetchBookBarListWhenCreateBar(const QString& barName);

AsyncTask<Ref<MyBarListRequest>> loadMyBarListWithBarType(int barType, int pageIndex); // from 0
AsyncTask<Ref<MyBarListRequest>> loadMyBarListWithBarType(int barType, int pageNo,
                                                          const QString& barName); // from 1
}
