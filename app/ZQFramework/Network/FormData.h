#pragma once

#include "platform/core/network/HTTPRequest.h"

// How the values of a request are written for the server.
namespace FormData {
QVariantMap texts(const QVariantMap& parameters); // null stays null
// What can't be written is logged and left out.
QList<HTTPFormPart> parts(const QVariantMap& formData);
}
