/*
 * Gives out the one shared set, built on first use.
 */
#include "Engine/FlightTies.h"

FlightTies &FlightTies::instance() {
    static FlightTies ties;
    return ties;
}
