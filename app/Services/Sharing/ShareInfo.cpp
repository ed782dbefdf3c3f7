#include "app/Services/Sharing/ShareInfo.h"

#include "moc_ShareInfo.cpp"
