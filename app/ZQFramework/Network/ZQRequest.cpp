#include "app/ZQFramework/Network/ZQRequest.h"

#include "moc_ZQRequest.cpp"
