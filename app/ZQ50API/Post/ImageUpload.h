#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

class BarUpLoadImageModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, fieldName, "?") // under which it was sent
    JSON_FIELD(QString, path, "?")      // its address
    FIELD(double, height)
    FIELD(double, width)
};

class BarUpLoadImageModelWrap : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<BarUpLoadImageModel>>, upLoadImageModels, "data.content?")
};

namespace ZQ50API {
// The pictures' bytes by their file names.
AsyncTask<Ref<BarUpLoadImageModelWrap>> uploadImage(const QMap<QString, QByteArray>& images,
                                                    const QString& module);
}
