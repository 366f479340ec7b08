/** What a test gets for a file that `require` names: where it lies. */
module.exports = {
  process: (_source, file) => ({ code: `module.exports = ${JSON.stringify(file)};` }),
};
