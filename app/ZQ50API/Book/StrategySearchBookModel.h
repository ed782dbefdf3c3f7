#pragma once

#include "app/ZQFramework/Network/ZQModel.h"

// A book that may go into a book guide.
class StrategySearchBookModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, mediaId, "?")
    JSON_FIELD(QString, saleId, "?")
    JSON_FIELD(QString, productId, "?")
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(QString, author, "?")
    JSON_FIELD(QString, publisher, "?")
    JSON_FIELD(QString, mediaPic, "?")
    JSON_FIELD(QString, bookDescription, "description?")
    JSON_FIELD(QString, medType, "?")
    JSON_FIELD(QString, medTypeStr, "?")
};
