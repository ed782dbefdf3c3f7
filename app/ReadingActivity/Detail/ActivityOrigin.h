#pragma once

// The values of "comeFromWhere" that change an activity's page: it offers no way back to where it came from.
namespace ActivityOrigin {
enum { Bar = 3, Plan = 16 };
}
