#pragma once

void enrolStore(); // fills in this package's rows of the lower packages' tables
