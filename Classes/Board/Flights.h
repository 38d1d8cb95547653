#pragma once

void enrolFlights(); // what the collect flights ask of the board and the level
