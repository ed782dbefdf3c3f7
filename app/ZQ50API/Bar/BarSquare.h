#pragma once

#include "app/ZQ50API/Bar/BarRecords.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "platform/core/AsyncTask.h"

// The heading of a part of the square.
class ModuleModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(qint64, barModuleId, "?")
    JSON_FIELD(QString, moduleName, "?")
    JSON_FIELD(qint64, templateNo, "?") // how its bars are laid out
};

class TagContentModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(qint64, barModuleTagId, "?") // its bars are asked for like a module's
    JSON_FIELD(QString, tagName, "?")
};

class TagContentModelWrap : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QList<Ref<TagContentModel>>, tagContents, "tagContent")
    FIELD(Ref<ModuleModel>, module)
};

class BarContentModelWrap : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QList<Ref<BarContentModel>>, barContents, "barContent?")
    FIELD(Ref<ModuleModel>, module)
};

class BarHotPostListModelWrap : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QList<Ref<BarPostListModel>>, articleContent, "?")
    FIELD(Ref<ModuleModel>, module)
};

// Of TagContentModelWrap and BarContentModelWrap.
class BarSquareModel : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ZQModel>>, dataArray, "data.squareInfo?")
public:
    ModelClass modelClassForElementDictionary(const QVariantMap& element) const override;
};

// Of BarHotPostListModelWrap, and a bare ModuleModel for a module without posts.
class BarHotPostWrap : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ZQModel>>, dataArray, "data.squareInfo?")
public:
    ModelClass modelClassForElementDictionary(const QVariantMap& element) const override;
};

// The two module locations of the square.
namespace ZQ50API {
AsyncTask<Ref<BarSquareModel>> fetchBookBarSquareContent();
AsyncTask<Ref<BarHotPostWrap>> fetchBookBarSquareHotArticles();
}
