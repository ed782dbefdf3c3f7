#pragma once

#include "standin/http/HTTPServer.h"

#include <QJsonValue>

#include <random>

// Somebody who chose their name, words, links and pictures to do harm. Their own host serves the pictures and
// pages, and remembers what it was told.
class Stranger {
public:
    Stranger();

    // Puts their texts and addresses in the place of some in the value.
    QJsonValue writeInto(const QJsonValue& value, std::mt19937& dice) const;

    // Every request's address, headers and form.
    QByteArray heard;

private:
    QString textFor(const QString& before, std::mt19937& dice) const;
    ServerAnswer answer(const ServerRequest& request);

    HTTPServer host{[this](const ServerRequest& request) { return answer(request); }};
};
