#pragma once

void enrolBoard(); // plain cells, and what the level asks of the board
