#pragma once

#include <QVariantMap>

struct ServerRequest {
    QByteArray method;
    QString path;
    QMap<QString, QByteArray> headers; // names in lower case
    QVariantMap parameters;            // of the query and of the form alike; an uploaded file is a QByteArray
    QByteArray body;
    QByteArray query; // as it stood in the address

    QString parameter(const QString& name) const { return parameters.value(name).toString(); }
};

struct ServerAnswer {
    int status = 200;
    QMap<QByteArray, QByteArray> headers;
    QByteArray body;
};
