#pragma once

// Fills in this package's rows of the lower packages' tables.
void enrolBoosters();
