#pragma once

#include "standin/http/Messages.h"

#include <optional>

// The request in the bytes that have come so far; nothing while they are not all here.
std::optional<ServerRequest> readRequest(const QByteArray& received);
