#include "tests/tour/Tour.h"

TOUR(TheGateOpens) {
    i.See("MainLoginWindow");
    i.Shoot("gate");
}
