/** From so many keys on, one request for all that lies between them takes less time than one for each. */
export const manyKeys = 5000;
