#pragma once

#include "platform/core/network/HTTPRequest.h"

// Tells the content of books from the server's refusals and error pages.
namespace ZQHTTPResponseSerialization {
Error validateResponse(const HTTPResponse& head);

// With the code and the message that the body of a refusal holds, and its "status" and "buyInfo" in `info`.
Error explained(Error error);
}
